#include "source/Features/GiftGrab/GiftGrabStatus.h"

#include <algorithm>

#include "protocol/gift_grab.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"

namespace Quib {

GiftGrabStatus::GiftGrabStatus(const Client::TGiftGrabEnterResponse& record, int64_t nextReset) : NextReset(nextReset) {
  ApplyRun(*record.PlayerStatus);
  InstanceId = record.PlayerStatus->InstanceId;
  TimesPlayed = record.PlayerStatus->TimesPlayed;
}

GiftGrabStatus::GiftGrabStatus(const Client::TGiftGrabEvaluateResponse& record)
    : NextReset(record.NextResetAt), TimesPlayed(record.TimesPlayed) {
  if (record.PlayerStatus.IsSet()) ApplyRun(*record.PlayerStatus);
}

void GiftGrabStatus::ApplyRun(const Client::TPlayerGiftGrabStatus& record) {
  const auto state = EGiftGrabState(int32_t(Client::TEPlayerGiftGrabState(record.CurrentState)));
  if (state >= EGiftGrabState::WAITING_HIT && state <= EGiftGrabState::WAITING_CLAIM) CurrentState = state;
  CurrentStageId = record.CurrentStage;
  BustsTaken = record.BustsTaken;
  BustsTakenAtCurrentStage = record.BustsTakenAtCurrentStage;
  CardsChosenAtCurrentStage = {record.CardsChosenAtCurrentStage.begin(), record.CardsChosenAtCurrentStage.end()};
  std::vector<Client::TItemDrop> drops;
  for (const auto& [stageId, drop] : record.StashedDropByStageId) {
    Drops[stageId] = std::make_shared<GIItemDropEntity>(drop);
    drops.push_back(drop);
  }
  UpdateItemDrops(drops);
  IsGiftGrabRunning = true;
}

void GiftGrabStatus::UpdateCurrentStage(const GiftGrabStage& stage) { CurrentStageId = stage.Id; }

void GiftGrabStatus::UpdateItemDrops(const std::vector<Client::TItemDrop>& itemDrops) {
  PlayerDrops = GIItemDropEntity::ConvertListFromTItemDrop(itemDrops);
}

GiftGrabHit::GiftGrabHit(const Client::TGiftGrabHitResponse& record) {
  const Client::TGiftGrabHitResult& result = *record.Result;
  if (result.Prize.IsSet()) {
    ItemDrop = std::make_shared<GIItemDropEntity>(*result.Prize->ItemDrop);
    for (const auto& [position, drop] : result.Prize->UnselectedItemDrops) {
      UnselectedItemDrops[position] = std::make_shared<GIItemDropEntity>(drop);
    }
  } else if (result.Bust.IsSet()) {
    HitResult = EHitResult::BUST;
    const std::vector<Client::TQuantifiedGameItemReference>& costs = result.Bust->RecoveryCost;
    RecoveryCosts = std::vector<GIQuantifiedGameItemReference>(costs.begin(), costs.end());
  }
}

std::optional<GIQuantifiedGameItemReference> GiftGrabHit::GetRecoveryItem(int32_t bustsTaken) const {
  if (RecoveryCosts.empty()) return {};
  return RecoveryCosts[size_t(std::clamp(bustsTaken - 1, 0, int32_t(RecoveryCosts.size()) - 1))];
}

}  // namespace Quib
