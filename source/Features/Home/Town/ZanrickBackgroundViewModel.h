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

// The background behind the main screens: one for each region, a default one, and two for the colours of events, which
// alternate so that one event fades into the next.
class ZanrickBackgroundViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowsBackground;       // false: the town or another scene is visible
  PropertyBinding<bool> EnableBackgroundMask;  // the background is dimmed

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
  void ShowRegion(const std::string& regionId);  // a region without a background shows the default one
  void ShowDefault();
  void ShowEvent(const BgColorSet& colors);

  std::vector<std::string> _statesInTheWorld;
  std::vector<RegionBgObject> _backgrounds;
  RegionBgObject _defaulBackground;
  std::vector<RegionBgObject> _eventBackgrounds;
  BgColorSet _arenaBackgroundColorSet, _zaphBackgroundColorSet, _allianceWarsBackgroundColorSet,
      _battlePassBackgroundColorSet, _enduranceTowerColorSet;
  size_t _nextEventBackground = 0;  // the one of the two that shows the next event
  int32_t _frameOfChoice = -1;      // the frame in which a screen last set the background itself
  DESCRIBED(ZanrickBackgroundViewModel)
};

}  // namespace Quib
