#include "source/Features/Store/StoreProductViewData.h"

#include <charconv>

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

EDataRefreshType StoreProductViewData::CompareWith(const StoreProductViewData* other) const {
  if (!other || UniqueEventId != other->UniqueEventId || ProductId != other->ProductId)
    return EDataRefreshType::FadeOut;
  bool isSame = std::tie(RemainingPurchases, CurrentMaterialAmount, NotificationValue) ==
                std::tie(other->RemainingPurchases, other->CurrentMaterialAmount, other->NotificationValue);
  return isSame ? EDataRefreshType::None : EDataRefreshType::Instant;
}

void StoreProductViewData::CopyFrom(const StoreProductViewData& newer, bool notifies) {
  static_cast<StoreProductCard&>(*this) = newer;
  if (notifies) ForceViewDataUpdate();
}

void StoreProductViewData::UpdateRewardInfoList(std::shared_ptr<Quib::RewardInfoList> rewardInfoList) {
  RewardInfoList = std::move(rewardInfoList);
  ForceViewDataUpdate();
}

int32_t StoreProductViewData::GetProductCost() const {
  Engine::Ref<StoreService> storeService = ServiceLookup();
  const std::string text = storeService ? storeService->GetProductCost(*Product) : "";
  int32_t cost = 0;
  const char* end = text.data() + text.size();
  return std::from_chars(text.data(), end, cost).ptr == end ? cost : 0;
}

std::string StoreProductViewData::WithCommas(const std::string& text) {
  const bool isNumber = std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  return isNumber ? StringUtils::ToUnitPresentationCommaOnly(std::string_view(text)) : text;
}

std::string StoreProductViewData::ProductTypeToString(StoreProductType type) {
  return type == StoreProductType::PromotionProduct ? "" : Engine::EnumName(type);
}

}  // namespace Quib
