#include "source/Features/Home/UIStateResolver.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsStoreTab.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

// ---- Shops, wheels

void UIStateResolver::GoToBankManager() { UIManager::Instance().ChangeState(State::BANK_MANAGER_POPUP); }

void UIStateResolver::GoToStore(EStoreIdentifier identifier) { The<ShopFacade>()->GoToStore(identifier); }
void UIStateResolver::GoToStore(const std::shared_ptr<PlayerItemStore>& store) {
  const auto shop = The<ShopFacade>();
  if (store->StoreIdentifier != EStoreIdentifier::AllianceWars) return shop->GoToStore(store);
  shop->SelectStore(store);
  UIManager::Instance().ForceState(State::ALLIANCE_WARS_STORE, EAllianceWarsStoreTab::Offers);
}

void UIStateResolver::GotoGacha(const std::string& gachaTag) {
  The<GachaFacade>()->SelectGacha(gachaTag.empty() ? "gacha_premium" : gachaTag);
  UIManager::Instance().ChangeState(GachaStates::GACHA);
}

// ---- Modes

void UIStateResolver::GoToEventLeaderboard(const std::shared_ptr<EventLeaderboardInfo>& leaderboard) {
  if (leaderboard->IsZaphRelated()) {
    The<ZaphEventFacade>()->OpenZaphEvent(leaderboard->RelatedZaphAllianceEventId);
  } else {
    UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS, leaderboard);
  }
}

void UIStateResolver::GoToStageRelatedAct(const std::string& stageId) {
  const auto campaigns = The<CampaignBattleModeFacade>();
  if (const auto stage = campaigns->GetStageById(stageId)) campaigns->SelectAct(stage->Act->shared_from_this());
}

void UIStateResolver::GoToTournamentHub() { UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_HUB); }

void UIStateResolver::GoToGiftGrab() { The<GiftGrabFacade>()->TryToEnterGiftGrab({}, {}); }

// ---- The alliance's war

void UIStateResolver::GoToAllianceWarsHomeSlot() {
  The<QueueService>()->Enqueue(std::make_shared<ChangeStateMessageQueueCommand<HomeSlotFocusMessage>>(
      State::HOME, HomeSlotFocusMessage{EHomeSlotType::AllianceWars},
      EQueuePriority::UIState_GoToAllianceWarsHomeSlot));
  const auto game = The<QuibStateManager>();
  if (game->CurrentState() == GameState::Home) {
    UIManager::Instance().ChangeState(State::HOME);
  } else {
    game->RequestStateChange(GameState::Home);
  }
}

// The part of the texts' keys that names the reason why the player can't enter; null: no message is needed.
static const char* ReasonOf(EAllianceWarsStatus status) {
  switch (status) {
    case EAllianceWarsStatus::ERROR_MISSING_EVENT:
    case EAllianceWarsStatus::ERROR_UNDEFINED:
      return "no_war";
    case EAllianceWarsStatus::ERROR_PLAYER_NOT_IN_ALLIANCE:
      return "not_in_alliance";
    case EAllianceWarsStatus::ERROR_PLAYER_NOT_PARTICIPATING:
      return "not_enlisted";
    default:
      return nullptr;
  }
}
static const char* ReasonOf(EAllianceWarsPhase phase, bool isEnlisted, bool isEnlistmentPhase, bool isOver) {
  if (phase == EAllianceWarsPhase::Matchmaking) return "matchmaking";
  if (phase == EAllianceWarsPhase::OutOfWar) return isEnlisted ? "out_of_war" : "not_enlisted";
  return isOver && isEnlistmentPhase ? "matchmaking" : "no_war";
}
static void ShowReason(const char* reason) {
  if (!reason) return;
  const std::string key = std::string("alliance_wars_popup_") + reason;
  MessageBoxHelper{key + "_msg", key + "_title"}.ShowMessageBox();
}

void UIStateResolver::GoToAllianceWars(int64_t remainingPhaseTime) {
  const auto wars = The<AllianceWarsFacade>();
  if (!wars->IsFeatureAvailable()) return ShowReason("locked");
  if (wars->EventStatus != EAllianceWarsStatus::AVAILABLE) return ShowReason(ReasonOf(wars->EventStatus));
  const bool isEnlistmentPhase = wars->IsEnlistmentPhase();
  if ((remainingPhaseTime >= 2 && isEnlistmentPhase) || wars->IsPlayerAtWarOrCelebrating()) {
    return wars->OpenScene([] { ShowReason("not_enlisted"); });
  }
  ShowReason(ReasonOf(wars->GetWarPhase(), wars->isAllianceEnlisted(), isEnlistmentPhase, remainingPhaseTime <= 0));
}

}  // namespace Quib
