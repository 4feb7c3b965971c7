#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

namespace Client {
struct TGiftGrabEnterResponse;
struct TGiftGrabEvaluateResponse;
struct TGiftGrabHitResponse;
struct TPlayerGiftGrabStatus;
}  // namespace Client
struct GiftGrabStage;

ENUM(EGiftGrabState, WAITING_HIT = 0, BUSTED = 1, WAITING_CLAIM = 2);
ENUM(EHitResult, PRIZE = 0, BUST = 1);

// The player's progress in the game of the hidden gifts.
class GiftGrabStatus {
 public:
  EGiftGrabState CurrentState = EGiftGrabState::WAITING_HIT;
  std::string InstanceId;                                          // the run's id, only known after entering it
  std::map<std::string, std::shared_ptr<GIItemDropEntity>> Drops;  // the gifts, by stage
  GIItemDropEntity::List PlayerDrops;                              // the same gifts, with equal items added up
  std::vector<int32_t> CardsChosenAtCurrentStage;
  int64_t NextReset = 0;  // when the player may play for free again: server time, in milliseconds
  std::string CurrentStageId;
  int32_t BustsTaken = 0, BustsTakenAtCurrentStage = 0;
  int32_t TimesPlayed = 0;  // in this period
  bool IsGiftGrabRunning = false;

  GiftGrabStatus(const Client::TGiftGrabEnterResponse& record, int64_t nextReset);
  explicit GiftGrabStatus(const Client::TGiftGrabEvaluateResponse& record);
  void UpdateState(EGiftGrabState state) { CurrentState = state; }
  void UpdateBustsTaken() { ++BustsTaken; }
  void UpdateCurrentStage(const GiftGrabStage& stage);
  void UpdateItemDrops(const std::vector<Client::TItemDrop>& itemDrops);
  void ResetIsGiftGrabRunning() { IsGiftGrabRunning = false; }

 private:
  void ApplyRun(const Client::TPlayerGiftGrabStatus& record);
};

// The result of picking a card.
struct GiftGrabHit {
  EHitResult HitResult = EHitResult::PRIZE;
  std::shared_ptr<GIItemDropEntity> ItemDrop;  // null after a bust
  // The gifts of the other cards, by position.
  std::map<int32_t, std::shared_ptr<GIItemDropEntity>> UnselectedItemDrops;
  // The prices to go on after a bust, by number; the last one applies to all higher numbers.
  std::vector<GIQuantifiedGameItemReference> RecoveryCosts;

  explicit GiftGrabHit(const Client::TGiftGrabHitResponse& record);
  std::optional<GIQuantifiedGameItemReference> GetRecoveryItem(int32_t bustsTaken) const;  // none: the card is no bust
};

// The card that the player picks.
struct GiftGrabCardContext {
  int32_t CardPosition = 0;  // 0 to 3
  std::string InstanceId;
  std::shared_ptr<const GiftGrabStage> Stage;
};

}  // namespace Quib
