#include "source/Features/Characters/CharacterPromotionRatesConfig.h"

#include "protocol/promotion_config.h"

namespace Quib {

CharacterPromotionRatesConfig::CharacterPromotionRatesConfig(const Client::TCharacterPromotionConfig& record)
    : _default(Read(record.DefaultDuplicationRate)), _rotationStore(Read(record.StoreDuplicationRate)) {
  for (const auto& own : record.ContextualDuplicationPromotionRates) {
    for (const std::string& product : own.AffectedProducts) {
      _byProduct.try_emplace(product, Read(own.DefaultDuplicationRate));
    }
  }
}

template <class Records>
CharacterPromotionRatesConfig::Rates CharacterPromotionRatesConfig::Read(const Records& records) {
  Rates rates;
  for (const auto& [level, item] : records) {
    if (level >= 1 && level <= MAX_ITEMS) rates[size_t(level - 1)] = GIQuantifiedGameItemReference(item);
  }
  return rates;
}

CharacterPromotionRatesConfig::Rate CharacterPromotionRatesConfig::Get(const Rates& rates, int32_t promotionLevel) {
  return promotionLevel < 1 || promotionLevel > MAX_ITEMS ? Rate() : rates[size_t(promotionLevel - 1)];
}
CharacterPromotionRatesConfig::Rate CharacterPromotionRatesConfig::GetDefaultRate(const std::string& productId,
                                                                                  int32_t promotionLevel) const {
  auto own = _byProduct.find(productId);
  return Get(own == _byProduct.end() ? _default : own->second, promotionLevel);
}
CharacterPromotionRatesConfig::Rate CharacterPromotionRatesConfig::GetRotationStoreRate(int32_t promotionLevel) const {
  return Get(_rotationStore, promotionLevel);
}

}  // namespace Quib
