#pragma once

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/Events/EventClock.h"
#include "source/Features/Leaderboards/Events/EventLeaderboardInfoRewardViewModel.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"

namespace Quib {

class CompetitiveLeaderboardViewModel;
class EventLeaderboardRewardCentralizerComponent;
class LeaderboardCompetitorsViewModel;

// An event's leaderboard, one tier at a time: its competitors and rewards, the next milestone and the time left. After
// the event's end it leads to the rewards. It is part of the leaderboards' screen, and of the popup that explains the
// event; the popup lists the rewards of all tiers in place of the competitors.
class EventLeaderboardViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowEventLeaderboard, ShowEventLeaderboardsBottomButtons;

  // ---- The event
  PropertyBinding<std::string> EventLeaderboardTitle, EventLeaderboardDescription, EventLeaderboardShortDescription;
  PropertyBinding<Engine::Color> EventLeaderboardTitleRibbonColor;
  PropertyBinding<std::string> EventLeaderboardTimer;
  PropertyBinding<bool> EnableEventLeaderboardTimer;
  PropertyBinding<std::vector<EventLeaderboardScore>> ScoreRules;
  PropertyBinding<RawImageBindingSetup> ScoreIcon;
  PropertyBinding<Engine::Ref<Engine::Texture>> EventBackground;
  PropertyBinding<Engine::Ref<UIPaletteAsset>> EventLeaderboardPalette;
  PropertyBinding<bool> IsLoadingEventLeaderboardAssets;

  // ---- The tier, and the buttons to the other tiers
  PropertyBinding<std::string> EventLeaderboardPlayerTier, EventLeaderboardRank;
  PropertyBinding<Engine::Color> EventLeaderboardPlayerTierColor;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> TierRewardDrops;
  PropertyBinding<std::vector<EventLeaderboardInfoRewardContext>> TierRewards;  // of the popup
  PropertyBinding<bool> EnableRankUpButtonBinding, EnableTopRankButtonBinding, EnableRankDownButtonBinding,
      EnableMyRankButtonBinding, MyRankButtonInteractable;
  PropertyBinding<std::string> MyRankButtonLocKey;
  PropertyBinding<bool> MoveEventCardUpTrigger, MoveEventCardDownTrigger;

  // ---- Milestones
  PropertyBinding<std::string> MilestoneProgressionText, MilestoneButtonText, MilestoneAchievedText;
  PropertyBinding<float> MilestoneProgression;

  // ---- After the event's end
  PropertyBinding<bool> IsEventLeaderboardClaimable, IsEventLeaderboardClaimed;
  PropertyBinding<std::string> EventLeaderboardClaimedText, FlagText;
  PropertyBinding<Engine::Color> FlagColor;

  // ---- The player's alliance, where it fights bosses for its points
  PropertyBinding<bool> IsZaphRelated;
  PropertyBinding<std::string> AllianceName, AllianceScore, AlliancePosition, PlayerBattleScore, PlayerAchievementScore;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteIds;
  // The alliance's block is at the left of the others, which make room for it.
  PropertyBinding<Engine::Padding> LayoutGroupPadding;

  // An EventLeaderboardInfo; for one with leagues this part stays hidden.
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

  // ---- Commands
  void OnEventClaimRewardsButtonClick();
  void OnEventInfoButtonClick();
  void OnEventMilestonesButtonClick();
  void OnEventMyRankClick();
  void OnEventTopRankClick();
  void OnEventNextRankClick();
  void OnEventPreviousRankClick();

 private:
  using Competitors = EventLeaderboardInfo::Competitors;

  void SetUp(std::shared_ptr<EventLeaderboardInfo> event);
  void Refresh();
  void HidePage();
  void SelectTier(int32_t tierIndex, bool isGettingPlayerInfo);
  void HandleCompetitorsUpdated(const Competitors& competitors);
  void HandleListChanged();
  void HandleTimeUp();
  void Leave();
  void SwitchToTier(const EventLeaderboardTier* tier, bool isUp, bool isPlayers);

  // EventLeaderboardPage.cpp: the content of the page
  const EventLeaderboardConfig& Config() const;
  const EventLeaderboardTier* PlayerTier() const;
  void ShowTier(int32_t tierIndex);
  void ShowState();
  void ShowPointsToTiers(const EventLeaderboardTier& tier);
  void ShowRange(const EventLeaderboardTier& tier);
  void ShowTexts();
  void LoadLook();
  void ShowTierRewards();
  void ShowMilestones();
  void ShowAlliance();
  void RequestContribution();

  Engine::Ref<CompetitiveLeaderboardViewModel> _leagues;                      // the popup has none
  Engine::Ref<LeaderboardCompetitorsViewModel> _competitors;                  // none in the popup
  Engine::Ref<EventLeaderboardRewardCentralizerComponent> RewardCentralizer;  // only the popup has it
  Engine::Color _participatingColor{1, 1, 1, 1}, _notParticipatingColor{0.7f, 0.7f, 0.7f, 1};

  std::shared_ptr<EventLeaderboardInfo> _event;  // none: a league is shown
  LatestResponse _latestTier;
  int32_t _tierIndex = 0;                   // of the tier that is shown
  std::pair<int32_t, int32_t> _shownPlace;  // the player's score and position, as the page shows them
  std::string _lookPath;                    // of the palette that is loaded or loading
  LeaderboardLeaguePalleteLoader _look;
  std::pair<int64_t, EEventLeaderboardState> _shownRun;  // the event's start and state, as the page shows them
  EventClock _clock{EventLeaderboardTimer, Engine::Bind<&EventLeaderboardViewModel::HandleTimeUp>(this)};
  DESCRIBED(EventLeaderboardViewModel)
};

}  // namespace Quib
