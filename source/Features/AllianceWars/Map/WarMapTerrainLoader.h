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

// On a ground that maps can have: what of it lies in which zone.
class WarMapTerrainItem : public Engine::Component {
 public:
  void KeepOnly(const std::vector<EWarZone>& zones);  // none: all stay

 private:
  std::vector<ZoneObjectItem> _zonesObjectItems;
  DESCRIBED(WarMapTerrainItem)
};

// Fetches the grounds of a war's map, once it is known which they are.
class WarMapTerrainLoader : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  void Load();
  void HandlePhase(const std::shared_ptr<AllianceWarsEventData>&, EAllianceWarsPhase) { Load(); }
  void HandleTerrain(const AssetHandleRef& handle);

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  std::vector<AssetHandleRef> _terrainHandles;  // none: loading has not begun
  DESCRIBED(WarMapTerrainLoader)
};

}  // namespace Quib
