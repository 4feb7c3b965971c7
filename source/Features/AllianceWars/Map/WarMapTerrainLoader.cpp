#include "source/Features/AllianceWars/Map/WarMapTerrainLoader.h"

#include <algorithm>

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZoneObjectItem, void, Zone, ZoneObject);
DESCRIBE(WarMapTerrainItem, Engine::Component, _zonesObjectItems);
DESCRIBE(WarMapTerrainLoader, Engine::Component);

void WarMapTerrainItem::KeepOnly(const std::vector<EWarZone>& zones) {
  if (zones.empty()) return;
  std::erase_if(_zonesObjectItems, [&](const ZoneObjectItem& item) {
    if (std::ranges::find(zones, item.Zone) != zones.end()) return false;
    Engine::Destroy(item.ZoneObject);
    return true;
  });
}

// If the map isn't known yet, the next change of phase brings it.
void WarMapTerrainLoader::HandleSceneStart() {
  _allianceWarsFacade = The<AllianceWarsFacade>();
  _allianceWarsFacade->OnPhaseChangedEvent.Add(Engine::Bind<&WarMapTerrainLoader::HandlePhase>(this));
  Load();
}

void WarMapTerrainLoader::HandleDestruction() {
  for (const AssetHandleRef& handle : _terrainHandles) handle->Unload();
}

void WarMapTerrainLoader::Load() {
  const auto map = _allianceWarsFacade->GetWarMapConfig();
  const bool isFought = _allianceWarsFacade->GetWarPhase() >= EAllianceWarsPhase::Preparation &&
                        _allianceWarsFacade->GetWarPhase() <= EAllianceWarsPhase::Celebration;
  if (!_terrainHandles.empty() || !map || !isFought) return;
  for (const auto& [assetId, zones] : map->Terrains) {
    const std::string path = The<AssetFacade>()->GetAssetEnginePath(assetId);
    if (path.empty()) continue;
    _terrainHandles.push_back(AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        path, Engine::Bind<&WarMapTerrainLoader::HandleTerrain>(this), "", zones));
  }
}

void WarMapTerrainLoader::HandleTerrain(const AssetHandleRef& handle) {
  const auto terrain = handle->Asset().As<Engine::SceneObject>();
  if (!terrain) return;
  const auto item = Engine::Copy(terrain, Owner()).Find<WarMapTerrainItem>();
  if (item) item->KeepOnly(*handle->Context().As<std::vector<EWarZone>>());
}

}  // namespace Quib
