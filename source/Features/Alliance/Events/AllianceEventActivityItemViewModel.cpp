#include "source/Features/Alliance/Events/AllianceEventActivityItemViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/Events/EventClock.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Screens/UIPaletteAsset.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EAllianceActivity;
using Self = AllianceEventActivityItemViewModel;
using State = UIStateConstants;
using Morvent::UIManager;

DESCRIBE(AllianceEventActivityItemViewModel, InitializableViewModel, Title, Description, ShortDescription, RewardIcon,
         NormalizedActivityProgress, ActivityProgressDescription, CanClaim, Level, NextLevel, Time, TimeLabel,
         IconStyle, BackgroundContent, DescriptionStyle, DescriptionContent, CrateImageContentType, ShowCrateLabel,
         ShowInfoButton, ShowTimer, ShowProgressBar, EventPalette, EventBackground, OnEventButtonClicked,
         OnInfoButtonClicked);

// ---- What the card is about

EAllianceActivity AllianceEventActivityItemViewModel::ActivityOf(const Engine::Any& data) const {
  if (_leaderboard) return Leaderboard;
  if (!_crate.EventPlayerItem) return data.IsNone() ? CrateUnavailable : Unknown;
  const auto& tier = _crate.CurrentRewardTier;
  switch (_crate.EventPlayerItem->GetCurrentState()) {
    case ELiveOpsEventState::Preview:
      return CratePreviewed;
    case ELiveOpsEventState::Started:
      return tier ? CrateInProgress : CrateUnavailable;
    case ELiveOpsEventState::Claim:
      return !tier ? CrateUnavailable : tier->Level > 0 ? CrateClaimable : CrateClaimNotAllowed;
    default:
      return CrateUnavailable;
  }
}

void AllianceEventActivityItemViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _leaderboard = data.TryShare<EventLeaderboardInfo>();
  const auto event = data.TryShare<PlayerItemAllianceEvent>();
  _crate = event ? AllianceCrateInfo::Of(event) : AllianceCrateInfo();
  _activity = ActivityOf(data);
}

void AllianceEventActivityItemViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ClearBindings();
  _clock.Clear();
  if (_activity == Unknown) return;
  _activity == Leaderboard ? ShowLeaderboard() : ShowCrate();
}
void AllianceEventActivityItemViewModel::OnHide() {
  _clock.Clear();
  _look.Dispose();
  ClearBindings();
  InitializableViewModel::OnHide();
}

// ---- The crate

struct CrateLook {
  EAllianceActivity Activity;
  int32_t BackgroundContent, DescriptionContent;
  bool HasLabel, HasIcon;
  const char *Description, *ShortDescription, *TimeLabel;  // "": none; without TimeLabel there is no timer
};
static constexpr CrateLook _looks[] = {
    {CrateUnavailable, 0, 0, false, false, "alliance_crate_banner_unavailable_description",
     "alliance_crate_banner_unavailable_short_description", ""},
    {CratePreviewed, 0, 0, false, true, "alliance_crate_banner_previewed_description",
     "alliance_crate_banner_previewed_short_description", "alliance_crate_banner_previewed_timer"},
    {CrateInProgress, 0, 2, true, true, "alliance_crate_banner_in_progress_description", "",
     "alliance_crate_banner_in_progress_timer"},
    {CrateClaimNotAllowed, 0, 0, false, false, "alliance_crate_banner_claim_not_allowed_description",
     "alliance_crate_banner_claim_not_allowed_short_description", ""},
    {CrateClaimable, 1, 1, true, true, "alliance_crate_banner_claimable_description", "",
     "alliance_crate_banner_claimable_timer"},
};

void AllianceEventActivityItemViewModel::ShowCrate() {
  const CrateLook& look = *std::ranges::find(_looks, _activity, &CrateLook::Activity);
  const bool hasCrate = look.HasIcon && _crate.GICrate;
  CanClaim = _activity == CrateClaimable;
  IconStyle = CanClaim && !hasCrate ? 1 : 0;
  BackgroundContent = look.BackgroundContent;
  DescriptionStyle = 0;
  DescriptionContent = look.DescriptionContent;
  CrateImageContentType = hasCrate ? 0 : 1;
  if (hasCrate) RewardIcon = _crate.GICrate;
  ShowCrateLabel = ShowInfoButton = look.HasLabel;
  Title = "alliance_crate_banner_title";
  Description = look.Description;
  ShortDescription = look.ShortDescription;
  TimeLabel = look.TimeLabel;
  ShowTimer = *look.TimeLabel != 0;
  if (ShowTimer) _clock.Set(_crate.EventPlayerItem->GetDateToChangeState());
  if (!look.HasLabel) return;

  const AllianceEventRewardTier& tier = *_crate.CurrentRewardTier;
  ShowProgressBar = _activity == CrateInProgress;
  Level = std::max(tier.Level, 1);
  NextLevel = tier.IsLastTier ? tier.Level : tier.Level + 1;
  NormalizedActivityProgress = tier.GetNormalizedProgress();
  ActivityProgressDescription = Engine::Format("{0}/{1}", tier.CurrentScore, tier.EndScore);
}

// ---- The leaderboard

static const char* TimeLabelOf(const EventLeaderboardInfo& leaderboard) {
  switch (leaderboard.State) {
    case EEventLeaderboardState::Preview:
      return "alliance_crate_banner_previewed_timer";
    case EEventLeaderboardState::Started:
      return "alliance_crate_banner_in_progress_timer";
    default:
      return "alliance_crate_banner_claimable_timer";
  }
}

void AllianceEventActivityItemViewModel::ShowLeaderboard() {
  IconStyle = DescriptionStyle = 1;
  BackgroundContent = DescriptionContent = 2;
  ShowTimeOfLeaderboard();
  if (!_leaderboard->Config) return;
  Title = Localized(_leaderboard->Config->NameLocKey);
  Description = Localized(_leaderboard->Config->ShortDescriptionLocKey);
  const EventLeaderboardLeague* league = _leaderboard->Config->DefaultLeague();
  const auto show = [this](const LeaderboardLeagueAssets& assets, const std::string&) {
    EventPalette = assets.Pallete;
    EventBackground = assets.Pallete ? assets.Pallete->BGTexture : nullptr;
  };
  if (!league) return;
  EventLeaderboardFacade::LoadEventLeaderboardLeagueAssets(
      _look, The<AssetFacade>()->GetAssetEnginePath(league->AssetObjectId), Engine::Bind(this, show));
}

void AllianceEventActivityItemViewModel::ShowTimeOfLeaderboard() {
  const int64_t end = EventClock::EndOfState(*_leaderboard);
  ShowTimer = end > 0;
  TimeLabel = TimeLabelOf(*_leaderboard);
  if (end > 0) _clock.Set(end);
}

// A crate needs nothing here: when the server reports its new state, the whole list is rebuilt.
void AllianceEventActivityItemViewModel::ShowNextState() {
  if (_leaderboard) ShowTimeOfLeaderboard();
}

// ---- Commands

static void OpenLeaderboard(const std::shared_ptr<EventLeaderboardInfo>& leaderboard, const char* state) {
  const std::string& zaphEvent = leaderboard->RelatedZaphAllianceEventId;
  zaphEvent.empty() ? UIManager::Instance().ChangeState(state, leaderboard)
                    : The<ZaphEventFacade>()->OpenZaphEvent(zaphEvent);
}

void AllianceEventActivityItemViewModel::OnEventButtonClicked() {
  if (_activity == CrateClaimable) _crate.Claim();
  if (_activity == CrateInProgress) UIManager::Instance().ChangeState(State::PRIZE_BATTLE);
  if (_activity == Leaderboard) OpenLeaderboard(_leaderboard, LeaderboardsStates::LEADERBOARDS);
}
void AllianceEventActivityItemViewModel::OnInfoButtonClicked() {
  if (ShowInfoButton) _crate.Explain();
  if (_activity == Leaderboard) OpenLeaderboard(_leaderboard, LeaderboardsStates::LEADERBOARDS_INDIVIDUAL_CONTRIBUTION);
}

}  // namespace Quib
