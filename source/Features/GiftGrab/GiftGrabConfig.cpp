#include "source/Features/GiftGrab/GiftGrabConfig.h"

#include <algorithm>

#include "protocol/gift_grab.h"

namespace Quib {

static EStageType TypeOf(Client::TEGiftGrabStageType type) {
  const auto known = EStageType(int32_t(type));
  return known == EStageType::JACKPOT || known == EStageType::SUPERJACKPOT ? known : EStageType::NORMAL;
}

GiftGrabStage::GiftGrabStage(const Client::TGiftGrabStage& record, int32_t stageIndex)
    : Id(record.Identifier),
      Name(record.Name),
      Weight(record.Weight),
      CardReferences(record.CardReferences),
      StageType(TypeOf(record.Type)),
      StageIndex(stageIndex) {}

static GiftGrabConfig::CostCurve CostsIn(const Client::TQuantifiedGameItemReferenceCurve& record) {
  GiftGrabConfig::CostCurve costs;
  for (const auto& [step, items] : record.PaymentItems) {
    costs[step] = std::vector<GiftGrabConfig::Item>(items.begin(), items.end());
  }
  return costs;
}

GiftGrabConfig::GiftGrabConfig(const Client::TGiftGrabConfigResponse& record) {
  const Client::TGiftGrabConfig& config = *record.GiftGrabConfig;
  Id = config.Id;
  MaxPlaysPerPeriod = config.MaxPlaysPerPeriod;
  PossibleRewardIds = record.RewardItemIds;
  AssetsMap = Quib::AssetMap(config.AssetsMap);
  LocalizationKeysMap = {config.LocalizationKeysMap.begin(), config.LocalizationKeysMap.end()};
  ShowFirstLoginPopup = config.ShowFirstLoginPopup;
  CostToPlayAgainCurve = CostsIn(*config.CostToPlayAgain);
  CostToRecoverFromBust = CostsIn(*config.RecoveryItemCost);
  for (const Client::TGiftGrabStage& stage : config.Stages) {
    StagesList.push_back(std::make_shared<GiftGrabStage>(stage, int32_t(Stages.size())));
    Stages[stage.Identifier] = StagesList.back();
  }
  std::ranges::stable_sort(StagesList, {}, &GiftGrabStage::Weight);
  for (const Stage& stage : StagesList) {  // the last stage of the best kind
    if (!BestRewardStage || stage->StageType >= BestRewardStage->StageType) BestRewardStage = stage;
  }
}

std::string GiftGrabConfig::TextOf(const std::string& role, const std::string& otherwise) const {
  const auto key = LocalizationKeysMap.find(role);
  return key == LocalizationKeysMap.end() ? otherwise : key->second;
}

GiftGrabConfig::Stage GiftGrabConfig::GetNextJackpotStage(int32_t currentStageIndex) const {
  for (size_t index = size_t(std::max(currentStageIndex + 1, 0)); index < StagesList.size(); ++index) {
    if (StagesList[index]->IsJackpotOrSuperJackpot()) return StagesList[index];
  }
  return StagesList.empty() ? nullptr : StagesList.back();
}

static std::optional<GiftGrabConfig::Item> CostOf(const GiftGrabConfig::CostCurve& costs, int32_t number) {
  const auto cost = costs.find(std::clamp(number, 1, std::max(int32_t(costs.size()), 1)));
  if (cost == costs.end() || cost->second.empty()) return {};
  return cost->second.front();
}
std::optional<GiftGrabConfig::Item> GiftGrabConfig::GetItemToPlayAgain(int32_t numberOfTries) const {
  return CostOf(CostToPlayAgainCurve, numberOfTries);
}
std::optional<GiftGrabConfig::Item> GiftGrabConfig::GetItemToRecoverFromBust(int32_t bustsTaken) const {
  return CostOf(CostToRecoverFromBust, bustsTaken);
}

}  // namespace Quib
