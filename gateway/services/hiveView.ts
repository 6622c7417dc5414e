import { Hono } from 'hono'
import type {
  BuildingDetail,
  BuildingWithFloors,
  CityEntry,
  LbsDetail,
  ProjectDetail,
  RoomDetail,
} from '../../src/apis/hiveView'
import type { Brand, Building, Floor, Project, TenantDetail } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { found, ok, refuse, refuseUnknown } from '../reply'
import { signedIn } from '../session'
import { cities } from '../world/portfolio'
import {
  brands,
  buildingOf,
  buildings,
  floors,
  parkingSpaces,
  rooms,
  siteOf,
  sites,
  tenants,
  type Site,
} from '../world/sites'

/** Whether companies accept visitors without an invitation. */
const walkIns = new Choice('Walk-ins', ['taken by the companies', 'taken by none', 'companies not to be had'])

const idsOf = (text = '') => text.split(',').filter(Boolean)

function buildingsAt({ lbs }: Site): Building[] {
  return buildings.map(({ building }) => building).filter(({ lbsId }) => lbsId === lbs.id)
}

function projectsOf(entries: Site[]): Project[] {
  return [...new Map(entries.map(({ project }) => [project.id, project])).values()]
}

const carParkFloor = (buildingId: string): Floor => ({ id: '', name: '', buildingId, publicFloor: 0 })

function withFloors(entry: BuildingDetail): BuildingWithFloors {
  const own = floors.filter(({ buildingId }) => buildingId === entry.building.id)
  if (entry.building.formats === 'PARKING') {
    const { id } = entry.building
    return { ...entry, floors: [{ floor: carParkFloor(id), rooms: parkingSpaces[id] ?? [] }] }
  }
  return {
    ...entry,
    floors: own.map((floor) => {
      const itsRooms = rooms.filter(({ floorId }) => floorId === floor.id)
      // A public floor can have flats, too.
      return { floor, rooms: itsRooms, ...(itsRooms.length === 0 && { publicFloor: floor.publicFloor }) }
    }),
  }
}

function brandWith(id: string | undefined, hasAgreements: boolean): { brand: Brand }[] {
  const none = { protocolContent: '', privacyPolicyContent: '' }
  const found = brands.filter((brand) => brand.id === id)
  return found.map((brand) => ({ brand: hasAgreements ? brand : { ...brand, ...none } }))
}

function roomDetail(id: string): RoomDetail | undefined {
  const buildingId = buildingOf(id)
  const room = [...rooms, ...(parkingSpaces[buildingId ?? ''] ?? [])].find((known) => known.id === id)
  if (!buildingId || !room) return undefined
  const floor = floors.find((known) => known.id === room.floorId) ?? carParkFloor(buildingId)
  const { building } = buildings.find((known) => known.building.id === buildingId)!
  const tenant = tenants.find((known) => known.tenant.roomIdSet.includes(id))?.tenant
  return {
    room,
    floor,
    building,
    project: siteOf(building.lbsId).project,
    tenant: tenant && { id: tenant.id },
  }
}

const tenantsIn = (buildingIds: string[]) =>
  tenants.filter(({ tenant }) => tenant.buildingIdSet.some((id) => buildingIds.includes(id)))

const tenantsWith = (ids: string[]) => tenants.filter(({ tenant }) => ids.includes(tenant.id))

export const hiveView = new Hono()
  .post('/v1/hiveas/v2/cities', async (context) => {
    const { lbsName = '', lbsEnglishName = '' } = await context.req.json<Record<string, string>>()
    const isMeant = ({ lbs }: Site) =>
      lbs.name.includes(lbsName) && lbs.englishName.toLowerCase().includes(lbsEnglishName.toLowerCase())
    const entries = cities.map((city): CityEntry => {
      const own = sites.filter((site) => site.city === city)
      const lbs = own.filter(isMeant).map((site) => site.lbs)
      return { city, centers: projectsOf(own), lbs }
    })
    return ok<CityEntry[]>(context, entries)
  })
  .post('/v1/hiveas/lbs', async (context) => {
    const { id } = await context.req.json<{ id?: string }>()
    return ok<LbsDetail<{ building: Building }>[]>(
      context,
      sites
        .filter(({ lbs }) => id === undefined || lbs.id === id)
        .map((site) => ({ ...site, buildings: buildingsAt(site).map((building) => ({ building })) })),
    )
  })
  .get('/v1/hiveas/lbs', (context) => {
    const { lbsId, projectId, formats, buildingFormats } = context.req.query()
    // With `buildingFormats`, the app searches all projects for places where the user can apply for an identity.
    const isMeant = ({ lbs }: Site) =>
      (!lbsId || lbs.id === lbsId) &&
      (!projectId || Boolean(buildingFormats) || lbs.projectId === projectId) &&
      (!formats || (lbs.format === formats && lbs.enable === 'ENABLE'))
    return context.json<LbsDetail[]>(
      sites.filter(isMeant).map((site) => ({
        ...site,
        buildings: buildingsAt(site).filter(
          (building) => !buildingFormats || building.formats === buildingFormats,
        ),
      })),
    )
  })
  .post('/v1/hiveas/v2/brands', async (context) => {
    const { id } = await context.req.json<{ id: string }>()
    return ok<{ brand: Brand }[]>(context, brandWith(id, true))
  })
  .get('/v1/hiveas/brand', (context) => {
    const { brandId, needProtocolAndPrivacyPolicy } = context.req.query()
    return context.json<{ brand: Brand }[]>(brandWith(brandId, needProtocolAndPrivacyPolicy === 'true'))
  })
  .get('/v1/hiveas/project', (context) => {
    const own = sites.filter(({ project }) => project.id === context.req.query('projectId'))
    return found<ProjectDetail>(
      context,
      own[0] && { project: own[0].project, buildings: own.flatMap(buildingsAt) },
    )
  })

  .get('/v1/hiveas/v2/building', (context) => {
    const entry = buildings.find(({ building }) => building.id === context.req.query('buildingId'))
    return found<BuildingWithFloors>(context, entry && withFloors(entry))
  })
  .get('/v1/hiveas/v2/building/list/:ids{.*}', (context) => {
    const ids = idsOf(context.req.param('ids'))
    return ok<{ building: Building }[]>(
      context,
      buildings.filter(({ building }) => ids.includes(building.id)).map(({ building }) => ({ building })),
    )
  })
  .get('/v1/building/list/:ids{.*}', (context) => {
    const ids = idsOf(context.req.param('ids'))
    return context.json<BuildingDetail[]>(buildings.filter(({ building }) => ids.includes(building.id)))
  })
  .get('/v1/building/:id', (context) => {
    const entry = buildings.find(({ building }) => building.id === context.req.param('id'))
    return entry ? context.json<BuildingDetail>(entry) : refuseUnknown(context)
  })

  .get('/v1/hiveas/v2/tenant', signedIn, (context) =>
    found<TenantDetail>(context, tenantsWith([context.req.query('id') ?? ''])[0]),
  )
  .get('/v1/hiveas/v2/tenant/all', (context) =>
    ok<TenantDetail[]>(context, tenantsIn(idsOf(context.req.query('buildingIds')))),
  )
  .get('/v1/hiveas/v2/tenant/list/:ids{.*}', signedIn, (context) =>
    ok<TenantDetail[]>(context, tenantsWith(idsOf(context.req.param('ids')))),
  )
  .get('/v1/hiveas/tenant', (context) => {
    if (walkIns.value === 'companies not to be had') {
      return refuse(context, '500001', {
        zh: '租户服务繁忙',
        en: 'The companies can’t be looked up right now',
      })
    }
    const found = tenantsIn(idsOf(context.req.query('buildingIds'))).map((entry) => ({
      ...entry,
      tenant: { ...entry.tenant, temporaryVisitorSwitch: walkIns.value === 'taken by the companies' },
    }))
    const isBare = context.req.query('onlyTenant') === '1'
    return context.json<Pick<TenantDetail, 'tenant'>[]>(
      isBare ? found.map(({ tenant }) => ({ tenant })) : found,
    )
  })

  .get('/v1/hiveas/v2/room', (context) =>
    found<RoomDetail>(context, roomDetail(context.req.query('roomId') ?? '')),
  )
  .get('/v1/hiveas/room', signedIn, (context) =>
    context.json<RoomDetail[]>(idsOf(context.req.query('ids')).flatMap((id) => roomDetail(id) ?? [])),
  )
