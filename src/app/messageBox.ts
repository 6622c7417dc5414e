import { TrackFactory } from './tracking'

/** Tells the analytics service of a dialog with these buttons. Answers how to tell which one was tapped. */
export function reportMessageBox(scene: number, buttons: readonly string[]) {
  // The tracker of this name serves the whole app.
  const tracker = TrackFactory.getInstance('message_box', undefined, false, true, undefined, false)
  tracker.track(1, { scene })
  tracker.track(2, { scene, button_list_name: buttons })

  return (button: string, next?: { url: string; title: string }) =>
    tracker.track(100, {
      scene,
      button_list_name: buttons,
      button_click_name: button,
      ...(next && { next_page_url: next.url, next_page_title: next.title }),
    })
}
