#include "source/Features/Characters/CharacterPromotionRatesConfig.h"

#include "protocol/promotion_config.h"

namespace Quib {

using Config = CharacterPromotionRatesConfig;

Config::CharacterPromotionRatesConfig(const Client::TCharacterPromotionConfig& record)
    : _default(Read(record.DefaultDuplicationRate)), _rotationStore(Read(record.StoreDuplicationRate)) {
  for (const auto& own : record.ContextualDuplicationPromotionRates) {
    for (const std::string& product : own.AffectedProducts) {
      _byProduct.try_emplace(product, Read(own.DefaultDuplicationRate));
    }
  }
}

template <class Records>
Config::Rates Config::Read(const Records& records) {
  Rates rates;
  for (const auto& [level, item] : records) {
    if (level >= 1 && level <= MAX_ITEMS) rates[size_t(level - 1)] = GIQuantifiedGameItemReference(item);
  }
  return rates;
}

Config::Rate Config::Get(const Rates& rates, int32_t promotionLevel) {
  return promotionLevel < 1 || promotionLevel > MAX_ITEMS ? Rate() : rates[size_t(promotionLevel - 1)];
}
Config::Rate Config::GetDefaultRate(const std::string& productId, int32_t promotionLevel) const {
  auto own = _byProduct.find(productId);
  return Get(own == _byProduct.end() ? _default : own->second, promotionLevel);
}
Config::Rate Config::GetRotationStoreRate(int32_t promotionLevel) const { return Get(_rotationStore, promotionLevel); }

}  // namespace Quib
