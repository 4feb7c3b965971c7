#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

class AllianceWarsEventData;
class AllianceWarsFacade;
enum class EAllianceWarsPhase : int32_t;

struct ZoneObjectItem {
  EWarZone Zone = EWarZone::Center;
  Engine::Ref<Engine::SceneObject> ZoneObject;
  RECORD(ZoneObjectItem)
};

// A terrain that maps can have, with its parts by zone.
class WarMapTerrainItem : public Engine::Component {
 public:
  void KeepOnly(const std::vector<EWarZone>& zones);  // an empty list keeps all

 private:
  std::vector<ZoneObjectItem> _zonesObjectItems;
  DESCRIBED(WarMapTerrainItem)
};

// Loads the terrains of a war's map, once the map is known.
class WarMapTerrainLoader : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  void Load();
  void HandlePhase(const std::shared_ptr<AllianceWarsEventData>&, EAllianceWarsPhase) { Load(); }
  void HandleTerrain(const AssetHandleRef& handle);

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  std::vector<AssetHandleRef> _terrainHandles;  // empty: loading has not begun
  DESCRIBED(WarMapTerrainLoader)
};

}  // namespace Quib
