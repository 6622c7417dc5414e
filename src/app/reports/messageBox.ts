import { tracker } from './tracking'

/** Reports a dialog with these buttons. Returns a function that reports the tapped button. */
export function reportMessageBox(scene: number, buttons: readonly string[]) {
  const report = tracker('message_box')
  report.track('show', { scene })
  report.track(2, { scene, button_list_name: buttons })

  return (button: string, next?: { url: string; title: string }) =>
    report.track('act', {
      scene,
      button_list_name: buttons,
      button_click_name: button,
      ...(next && { next_page_url: next.url, next_page_title: next.title }),
    })
}
