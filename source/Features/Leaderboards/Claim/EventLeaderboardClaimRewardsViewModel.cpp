/*
 * Runs the closing screen of an event leaderboard: it fills the finalist rows, claims the player's
 * reward and hands the drops to the reward popup. SetData checks the context, OnShow fills the
 * rows and puts off the claim by one frame, and ApplyRewards keeps the drops in _rewards until
 * LeaveInTime closes the layer. OnHide then takes both _data and _rewards, so a hidden view model
 * holds neither. A claim answered after that goes straight to ShowRewards, because the callback
 * holds the event itself.
 */
#include "source/Features/Leaderboards/Claim/EventLeaderboardClaimRewardsViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventLeaderboardClaimRewardsViewModel, InitializableViewModel, ScreenTitle, TopMessageText, BottomMessageText,
         ScoreIcon, ShowRanking, _rankingsAnimator, _delayBeforeOutAnimation, _firstPlayerHelper, _secondPlayerHelper,
         _thirdPlayerHelper, _fourthOrOnPlayerHelper);

using Self = EventLeaderboardClaimRewardsViewModel;

// Serves the screen and the popup alike; an event whose Config is null gets an empty title.
static std::string TitleOf(const EventLeaderboardInfo& event) {
  return event.Config ? Localized(event.Config->NameLocKey) : "";
}

void EventLeaderboardClaimRewardsViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  // Has to follow the base call, since _data is tested here. With a null _data the ranking stays
  // hidden and the title is left as it was.
  ShowRanking = _data != nullptr;
  if (_data) ScreenTitle = TitleOf(*_data->EventInfo);
}

void EventLeaderboardClaimRewardsViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  ShowFinalists();
  const auto& config = _data->EventInfo->Config;
  DownloadableAssetHelper::DownloadAndFillRawImage(config ? config->ScoreIcon : "", this, ScoreIcon);
  // The screen may be hidden before the next frame, so StartRankingAnimation tests _data again.
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&Self::StartRankingAnimation>(this), this);
}
void EventLeaderboardClaimRewardsViewModel::OnHide() {
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, ScoreIcon);
  for (const auto* row : {&_firstPlayerHelper, &_secondPlayerHelper, &_thirdPlayerHelper, &_fourthOrOnPlayerHelper}) {
    row->DeactivateAll();
  }
  // Cleared before the popup is opened: a claim answered from now on finds no _data and shows its
  // drops itself. The local copy still gives the last line its event.
  const auto context = std::exchange(_data, nullptr);
  ShowRanking = false;
  ViewModelOf::OnHide();
  // If the claim is still unanswered, _rewards is empty and ShowRewards does nothing. Emptying it
  // here keeps the same drops from being shown twice.
  if (context) ShowRewards(*context->EventInfo, std::exchange(_rewards, {}));
}

// ---- The winners

int32_t EventLeaderboardClaimRewardsViewModel::Place() const {
  // Callers must have tested _data. Position 2 gives 2, while 4 and NoPosition (-1) both give 0.
  const int32_t position = _data->EventInfo->Competitor.Position;
  return position >= 1 && position <= 3 ? position : 0;
}

void EventLeaderboardClaimRewardsViewModel::ShowFinalists() {
  // The rows follow Place(), so row 0 serves those below third place; column 0 is for players and
  // column 1 for alliances. The messages below need the same order.
  static constexpr const char* titles[][2] = {{"leaderboard_celeb_top_players", "leaderboard_celeb_top_alliances"},
                                              {"leaderboard_celeb_1st_place", "leaderboard_celeb_1st_place_alliance"},
                                              {"leaderboard_celeb_2nd_place", "leaderboard_celeb_2nd_place_alliance"},
                                              {"leaderboard_celeb_3rd_place", "leaderboard_celeb_3rd_place_alliance"}};
  static constexpr const char* messages[][2] = {
      {"leaderboard_celeb_my_position", "leaderboard_celeb_my_alliance"},
      {"leaderboard_celeb_1st_place_message", "leaderboard_celeb_1st_place_alliance_message"},
      {"leaderboard_celeb_2nd_place_message", "leaderboard_celeb_2nd_place_alliance_message"},
      {"leaderboard_celeb_3rd_place_message", "leaderboard_celeb_3rd_place_alliance_message"}};
  // An alliance that came second gives place 2 and column 1, so the title is
  // "leaderboard_celeb_2nd_place_alliance".
  const size_t place = size_t(Place()), column = _data->EventInfo->IsAllianceEvent;
  TopMessageText = Localized(titles[place][column]);
  BottomMessageText = Localized(messages[place][column]);

  const StaticViewModelsHelper* rows[] = {&_firstPlayerHelper, &_secondPlayerHelper, &_thirdPlayerHelper,
                                          &_fourthOrOnPlayerHelper};
  for (size_t i = 0; i < std::size(rows); ++i) {
    // With two finalists, the third and fourth rows are switched off, so nothing from an earlier
    // event stays in them.
    if (i >= _data->Finalists.size()) {
      rows[i]->DeactivateAll();
      continue;
    }
    LeaderboardCompetitorInfo finalist = _data->Finalists[i];  // copied, because rows accept only this type
    // Compared by position because alliances have one too, whereas their competitor records are
    // read without setting an Id.
    finalist.IsCurrentPlayer = finalist.Position == _data->EventInfo->Competitor.Position;
    rows[i]->SetData(Engine::Any(finalist), /*onShow=*/true);
  }
}

// ---- The player's rewards

void EventLeaderboardClaimRewardsViewModel::StartRankingAnimation() {
  if (!_data) return;
  if (_rankingsAnimator) {
    // Set before the trigger, so that the rank is in place when the animation starts.
    _rankingsAnimator->SetInt("rank", Place());
    _rankingsAnimator->SetTrigger("in");
  }
  // Counted from before the claim is sent, so waiting for the answer uses up the delay: with 2
  // seconds, an answer after 1.5 leaves 0.5.
  _showsUntil = Engine::Time::Now() + _delayBeforeOutAnimation;
  // The player may have left the screen by then: the rewards are shown anyway.
  const auto show = [self = Engine::Ref<Self>(this), event = _data->EventInfo](const Drops& drops) {
    // The view model may be gone, hidden or already showing another event; comparing the event
    // covers the last case.
    const bool isThere = self && self->_data && self->_data->EventInfo == event;
    isThere ? self->ApplyRewards(drops) : ShowRewards(*event, drops);
  };
  The<EventLeaderboardFacade>()->ClaimRewards(_data->EventInfo->InstanceId, show);
}

// The rewards are shown when this screen closes, for whatever reason.
void EventLeaderboardClaimRewardsViewModel::ApplyRewards(const Drops& drops) {
  // Stored before the routine starts, because LeaveInTime takes an empty list as a reason not to
  // wait.
  _rewards = drops;
  StartRoutine(LeaveInTime());
}
// Waits frame by frame until _showsUntil. A failed claim leaves _rewards empty and ends the wait
// at once, as does OnHide by taking the drops.
Engine::Routine EventLeaderboardClaimRewardsViewModel::LeaveInTime() {
  while (!_rewards.empty() && Engine::Time::Now() < _showsUntil) co_await Engine::NextFrame();
  if (_rankingsAnimator) _rankingsAnimator->SetTrigger("out");
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::RANKING_LEADERBOARDS_LAYER);
}

// There are no drops if the claim has failed.
void EventLeaderboardClaimRewardsViewModel::ShowRewards(const EventLeaderboardInfo& event, const Drops& drops) {
  if (drops.empty()) return;
  The<RewardPopupFacade>()->ShowRewardsPopup(TitleOf(event), drops, event.InstanceId, "", {}, /*predicted=*/false);
}

}  // namespace Quib
