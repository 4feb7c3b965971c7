#pragma once

#include "engine/render/Texture.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/Events/AllianceCrateInfo.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EventLeaderboardInfo;

// The content of a card among the alliance's activities.
ENUM(EAllianceActivity, Unknown = 0, CrateUnavailable = 1, CratePreviewed = 2, CrateInProgress = 3,
     CrateClaimNotAllowed = 4, CrateClaimable = 5, Leaderboard = 6);

// The crate that the player's alliance earns together, or a leaderboard in which the alliance competes.
class AllianceEventActivityItemViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title, Description, ShortDescription;  // keys of texts for a crate, else finished texts
  PropertyBinding<std::shared_ptr<GICrate>> RewardIcon;
  PropertyBinding<float> NormalizedActivityProgress;
  PropertyBinding<std::string> ActivityProgressDescription;
  PropertyBinding<bool> CanClaim;
  PropertyBinding<int32_t> Level, NextLevel;
  PropertyBinding<std::string> Time, TimeLabel;
  PropertyBinding<int32_t> IconStyle;              // 0 a crate, 1 the leaderboard's crest
  PropertyBinding<int32_t> BackgroundContent;      // 0 a crate's, 1 that of a crate to claim, 2 the leaderboard's
  PropertyBinding<int32_t> DescriptionStyle;       // 0 a key, 1 a text
  PropertyBinding<int32_t> DescriptionContent;     // 0 why there is nothing to do, 1 to claim, 2 what to do
  PropertyBinding<int32_t> CrateImageContentType;  // 0 the crate, 1 a greyed-out one
  PropertyBinding<bool> ShowCrateLabel, ShowInfoButton, ShowTimer, ShowProgressBar;
  PropertyBinding<Engine::Ref<UIPaletteAsset>> EventPalette;
  PropertyBinding<Engine::Ref<Engine::Texture>> EventBackground;

  void SetData(const Engine::Any& data) override;  // a PlayerItemAllianceEvent, an EventLeaderboardInfo, or nothing
  void OnShow() override;
  void OnHide() override;
  void OnEventButtonClicked();
  void OnInfoButtonClicked();

  EAllianceActivity Activity() const { return _activity; }

 private:
  EAllianceActivity ActivityOf(const Engine::Any& data) const;
  void ShowCrate();
  void ShowLeaderboard();
  void ShowTimeOfLeaderboard();
  void ShowNextState();

  EAllianceActivity _activity = EAllianceActivity::Unknown;
  AllianceCrateInfo _crate;
  std::shared_ptr<EventLeaderboardInfo> _leaderboard;
  ServerCountdown _clock{Time, Engine::Bind<&AllianceEventActivityItemViewModel::ShowNextState>(this)};
  LeaderboardLeaguePalleteLoader _look;
  DESCRIBED(AllianceEventActivityItemViewModel)
};

}  // namespace Quib
