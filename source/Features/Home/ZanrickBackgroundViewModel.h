#pragma once

#include <vector>

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class UIBackgroundController;
struct LeaderboardSelectedMessage;
struct RegionAsset;
struct RegionSelectedMessage;

struct RegionBgObject {
  Engine::Ref<RegionAsset> Region;
  Engine::Ref<UIBackgroundController> BackgroundObject;
  RECORD(RegionBgObject)
};

// What lies behind the main screens: a background for each region, a common one, and two that take turns in the colours
// of events, so that one event fades into the next.
class ZanrickBackgroundViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowsBackground;       // else the player looks into the world
  PropertyBinding<bool> EnableBackgroundMask;  // it is dimmed

  void HandleEnable() override;
  void HandleDisable() override;
  void Initialize() override;
  void OnShow() override;

 private:
  void ResolveBackground(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void ChooseFor(const std::string& previous, const std::string& next);
  void ChooseForTeam();
  void HandleRegion(const RegionSelectedMessage& message);
  void HandleLeaderboard(const LeaderboardSelectedMessage& message);
  void ShowRegion(const std::string& regionId);  // the common one for a region that has none
  void ShowDefault();
  void ShowEvent(const BgColorSet& colors);

  std::vector<std::string> _statesInTheWorld;
  std::vector<RegionBgObject> _backgrounds;
  RegionBgObject _defaulBackground;
  std::vector<RegionBgObject> _eventBackgrounds;
  BgColorSet _arenaBackgroundColorSet, _zaphBackgroundColorSet, _allianceWarsBackgroundColorSet,
      _battlePassBackgroundColorSet, _enduranceTowerColorSet;
  size_t _currentEventBackground = 0;  // whose turn it is
  int32_t _frameOfChoice = -1;         // in which a screen has asked for a background
  DESCRIBED(ZanrickBackgroundViewModel)
};

}  // namespace Quib
