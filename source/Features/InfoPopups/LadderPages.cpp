// The pages of crates that come in tiers: those of an event, those for stars, and those that an alliance collects for.

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Features/Alliance/AllianceCrateInfoPopupContext.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Features/Crates/CrateLadder.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/InfoPopups/CratePages.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static InfoButton ToBattles(const char* textKey) {
  return {.Kind = EInfoButton::GoOn, .Text = Localized(textKey), .Press = [](int32_t) {
            Morvent::UIManager::Instance().ChangeState(UIStateConstants::PRIZE_BATTLE);
          }};
}

// ---- An event's crates: to the sides other kinds, upwards higher tiers

class CrateInjectionInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit CrateInjectionInfoPopupStrategy(const std::shared_ptr<const CrateInjectionEventConfig>& event)
      : _end(event->EndTime) {
    std::vector<std::shared_ptr<GICrate>> crates;
    for (const std::string& id : event->CrateIds) crates.push_back(The<GameItemFacade>()->GetGameItemById<GICrate>(id));
    _crates = LadderOf(crates);
  }

  InfoPage CreatePage() override {
    InfoPage page;
    if (!_crates.IsEmpty()) page = PageOf(_crates.Current());
    if (_crates.TierCount() > 1 || _crates.KindCount() > 1) page.StepText = Localized(_crates.Current()->TierLocKey());
    page.CanGoLeft = _crates.CanChangeKind(-1);
    page.CanGoRight = _crates.CanChangeKind(1);
    page.CanGoDown = _crates.CanChangeTier(-1);
    page.CanGoUp = _crates.CanChangeTier(1);
    page.TimeLabel = Localized("crate_info_popup_timer");
    page.SecondsLeft = int32_t(TimeDiffHelper::GetDifferenceInSeconds(_end, The<GlobalTimeFacade>()->ServerTime()));
    page.IsOver = *page.SecondsLeft < 1;
    return page;
  }
  void Step(int32_t right, int32_t up) override {
    if (right != 0) _crates.ChangeKind(right);
    if (up != 0) _crates.ChangeTier(up);
  }

 private:
  int64_t _end;
  CrateLadder _crates;
};
static const InfoPopupStrategy::Kind<const CrateInjectionEventConfig, CrateInjectionInfoPopupStrategy> _eventCrates;

// ---- Crates for stars

class SoloStarCrateInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit SoloStarCrateInfoPopupStrategy(std::shared_ptr<SoloStarCrateInfo> crates) : _crates(std::move(crates)) {
    GoBack();
  }

  InfoPage CreatePage() override {
    if (auto newer = The<SoloStarCrateFacade>()->CurrentSoloStarCrateInfo()) _crates = std::move(newer);
    InfoPage page;
    AddTime(page);
    const auto& tiers = _crates->AvailableSoloStarCrateTiers;
    if (tiers.empty()) return page;
    _tier = std::clamp(_tier, 0, int32_t(tiers.size()) - 1);
    const SoloStarCrateTier& tier = tiers[size_t(_tier)];
    page.Title = Localized("info_button_solo_crate_header", _tier + 1);
    page.Text = Localized("solo_star_crate_info_popup_description");
    page.ImagePath = The<AssetFacade>()->GetAssetEnginePath(tier.IconAssetId);
    page.Buttons = {ToBattles("info_popup_battle")};
    page.StepText = Localized("info_popup_stars", tier.RequiredStars);
    page.CanGoDown = _tier > 0;
    page.CanGoUp = _tier < int32_t(tiers.size()) - 1;
    page.CanGoBack = _tier != _crates->GetCurrentCrateTierIndex();
    if (tier.RewardId.empty()) return page;
    page.Rewards = EInfoRewards::Crate;
    page.RewardId = tier.HashReference;
    return page;
  }
  void Step(int32_t, int32_t up) override { _tier += up; }
  void GoBack() override { _tier = _crates->GetCurrentCrateTierIndex(); }

 private:
  // When the time is up, the server has new crates, which are requested once.
  void AddTime(InfoPage& page) {
    const auto facade = The<SoloStarCrateFacade>();
    const auto secondsLeft = int32_t(_crates->GetTimeToResetSoloStarCrateInSeconds());
    if (secondsLeft < 1 && !std::exchange(_hasRequestedNext, true)) facade->GetSoloStarCrateInfo();
    if (facade->IsRunningGetSoloStarCrateInfo()) {
      page.TimeLabel = Localized("solo_star_crate_refreshing");
    } else if (secondsLeft > 0) {
      const bool isCompleted = _crates->CurrentState() == ESoloStarCrateFeatureState::Completed;
      page.TimeLabel =
          Localized(isCompleted ? "info_button_solo_crate_timer_label_starts" : "info_button_solo_crate_timer_label");
      page.SecondsLeft = secondsLeft;
    }
  }

  std::shared_ptr<SoloStarCrateInfo> _crates;
  int32_t _tier = 0;
  bool _hasRequestedNext = false;
};
static const InfoPopupStrategy::Kind<SoloStarCrateInfo, SoloStarCrateInfoPopupStrategy> _starCrates;

// ---- An alliance's crates. Those that it has already passed are left out: the ladder begins at the last one reached

class AllianceCrateInfoPopupStrategy : public InfoPopupStrategy {
 public:
  explicit AllianceCrateInfoPopupStrategy(std::shared_ptr<AllianceCrateInfoPopupContext> context)
      : _context(std::move(context)) {
    if (const auto event = _context->PlayerItem->GetGameItem<GIAllianceEvent>()) _crates = event->Rewards();
    GoBack();
  }

  InfoPage CreatePage() override {
    if (_crates.empty()) return {};
    const auto event = Event();
    const std::optional<AllianceEventRewardTier> tier = Tier();
    const int32_t reached = Reached();
    _step = std::clamp(_step, reached, int32_t(_crates.size()) - 1);

    const auto& [score, crate] = *std::next(_crates.begin(), _step);
    InfoPage page = PageOf(crate);
    page.Crate = nullptr;  // without battle rules, because there are no battles for this crate
    page.Text = "";
    page.Title = Localized("alliance_alliance_crate_header", _step + 1);
    page.StepText = Localized("info_popup_points", score);
    page.Players = PlayersOf(event);
    const ELiveOpsEventState state = _context->PlayerItem->GetCurrentState();
    if (state == ELiveOpsEventState::Started) page.Buttons = {ToBattles("info_popup_get_stars")};
    if (state == ELiveOpsEventState::Claim) {
      page.Buttons = {{.Text = Localized("alliance_claim_button"),
                       .IsActive = tier && tier->CurrentScore >= _crates.begin()->first,
                       .Press = [claim = _context->ClaimCallback](int32_t) { claim(); }}};
    } else if (tier && !tier->IsLastTier) {
      page.CanGoUp = _step < int32_t(_crates.size()) - 1;
      page.CanGoDown = page.CanGoBack = _step > reached;
    }
    return page;
  }
  void Step(int32_t, int32_t up) override { _step += up; }
  void GoBack() override { _step = Reached(); }

 private:
  std::shared_ptr<SharedItemAllianceEvent> Event() const {  // null: the alliance takes no part
    const auto& alliance = The<AllianceFacade>()->PlayerItemAlliance;
    return alliance ? alliance->GetEvent(_context->PlayerItem->ItemId) : nullptr;
  }
  // Returns the same objects until the event has changed, so that the popup keeps its rows.
  const std::vector<std::shared_ptr<PlayerScore>>& PlayersOf(const std::shared_ptr<SharedItemAllianceEvent>& event) {
    if (event == _event) return _players;
    _players.clear();
    _event = event;
    if (!event) return _players;
    for (const PlayerScore& player : The<AllianceFacade>()->GetAllianceEventRankList(*event)) {
      _players.push_back(std::make_shared<PlayerScore>(player));
    }
    return _players;
  }
  std::optional<AllianceEventRewardTier> Tier() const {
    const auto event = Event();
    if (!event || _crates.empty()) return std::nullopt;
    std::vector<int32_t> scores;
    for (const auto& [score, crate] : _crates) scores.push_back(score);
    return AllianceFacade::GetCurrentAllianceEventRewardTier(*event, scores);
  }
  int32_t Reached() const {
    const auto tier = Tier();
    return tier ? std::max(tier->Level - 1, 0) : 0;
  }

  std::shared_ptr<AllianceCrateInfoPopupContext> _context;
  GIAllianceEvent::CratesByScore _crates;
  std::shared_ptr<SharedItemAllianceEvent> _event;  // the event from which _players were made
  std::vector<std::shared_ptr<PlayerScore>> _players;
  int32_t _step = 0;
};
static const InfoPopupStrategy::Kind<AllianceCrateInfoPopupContext, AllianceCrateInfoPopupStrategy> _allianceCrates;

}  // namespace Quib
