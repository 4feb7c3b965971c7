#include "source/Features/Rewards/RewardInfoList.h"

#include "protocol/odds_disclosure.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextHash.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/PromotionDataProvider.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Entries

static std::string NameOf(const RewardInfoPromotion& promotion) {
  return promotion.Character ? GetLocalizedCharacterName(promotion.Character->Name()) : "";
}

std::string RewardInfoPromotion::GetTitle() const {
  const std::string key = "promotion_" + std::to_string(Level);
  if (IsGroup) return Localized(key + "_generic_title");
  return Localized(key + "_specific_title", NameOf(*this));
}

std::string RewardInfoPromotion::GetDescription(const PromotionDataProvider& promotions) const {
  const Battle::CustomFloatArray& multipliers = promotions.GetPromotionMultipliers();
  const bool isKnown = Level >= 0 && size_t(Level) < multipliers.Values.size();
  const int32_t percentage = isKnown ? ((multipliers[size_t(Level)] - 1) * 100).ToInt() : 0;
  const std::string key = "promotion_" + std::to_string(Level);
  if (IsGroup) return Localized(key + "_generic_desc", percentage);
  return Localized(key + "_specific_desc", NameOf(*this), percentage);
}

RewardInfoItem::RewardInfoItem(const Client::TRewardItem& record, bool overrideMin)
    : Icon(record.Icon),
      DescriptionKey(record.DescriptionKey),
      IsGroup(record.GameItemId.empty()),
      Drop(std::make_shared<RewardDrop>()),
      Weight(record.Weight) {
  Drop->ItemId = record.GameItemId;
  Drop->Min = overrideMin ? 0 : record.Min;
  Drop->Max = record.Max;
  Drop->IsSpecial = record.Special;
  Drop->IgnoreQuantityCap = record.IgnoreQuantityCap;
}

RewardInfoItem::RewardInfoItem(std::string icon, std::string descriptionKey, bool isGroup,
                               std::shared_ptr<RewardDrop> drop, int32_t weight,
                               std::shared_ptr<Quib::RewardInfoPromotion> promotion)
    : Icon(std::move(icon)),
      DescriptionKey(std::move(descriptionKey)),
      IsGroup(isGroup),
      RewardInfoPromotion(std::move(promotion)),
      Drop(drop ? std::move(drop) : std::make_shared<RewardDrop>()),
      Weight(weight) {}

RewardInfoItem::RewardInfoItem(const RewardInfoItem& item)
    : RewardInfoItem(item.Icon, item.DescriptionKey, item.IsGroup, std::make_shared<RewardDrop>(), item.Weight,
                     item.RewardInfoPromotion) {
  if (!IsGroup) Drop->ItemId = item.Drop->ItemId;
  Drop->Min = item.Drop->Min;
  Drop->Max = item.Drop->Max;
  Drop->IsSpecial = item.Drop->IsSpecial;
  Drop->IgnoreQuantityCap = item.Drop->IgnoreQuantityCap;
}

// ---- The whole

RewardInfoList::RewardInfoList(std::string id, std::string rewardId)
    : Id(std::move(id)), RewardId(std::move(rewardId)), Hash(TextHash(Id)) {}

void RewardInfoList::GetAllRewards(Items& allRewards) const {
  allRewards = Possible;
  allRewards.insert(allRewards.end(), Guaranteed.begin(), Guaranteed.end());
  for (const Items& group : OneGuaranteed) allRewards.insert(allRewards.end(), group.begin(), group.end());
}

std::shared_ptr<RewardInfoItem> RewardInfoList::Find(const Items& items, const std::string& gameItemId) {
  const auto found = std::ranges::find(items, gameItemId, [](const auto& item) { return item->Drop->ItemId; });
  return gameItemId.empty() || found == items.end() ? nullptr : *found;
}

bool RewardInfoList::IsItemInReward(const std::string& gameItemId) const {
  Items all;
  GetAllRewards(all);
  return Find(all, gameItemId) != nullptr;
}

// ---- Gadgets

std::shared_ptr<RewardInfoGadget> RewardInfoGadget::Of(std::shared_ptr<GIGadgetDrop> drop,
                                                       std::shared_ptr<Quib::PlayerItemDropAsync> gadget) {
  const auto gadgets = The<GadgetService>();
  auto info = std::make_shared<RewardInfoGadget>();
  info->GadgetName = drop->GetGadgetName();
  info->OwnedAmount = gadgets->GetOwnedAmountOfGadgetDrop(*drop);
  info->GadgetRarity = gadgets->GetGadgetRarityById(drop->RarityId());
  info->GadgetSet = gadgets->GetGadgetSetById(drop->SetId());
  info->GadgetDrop = std::move(drop);
  info->PlayerItemDropAsync = std::move(gadget);
  return info;
}

}  // namespace Quib
