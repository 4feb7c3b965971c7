#include "source/Features/Rewards/RewardTableBuilder.h"

#include <algorithm>
#include <map>
#include <set>

#include "framework/UI/UIManager.h"
#include "protocol/odds_disclosure.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

std::shared_ptr<RewardInfoList> RewardTableBuilder::Build(const std::string& id,
                                                          const Client::TRewardInfo& info) const {
  Records guaranteed = info.GuaranteedItems;
  std::vector<Records> oneGuaranteed = info.GuaranteedOneOfTheseItems;
  // A guaranteed promotion with several possible levels is listed as "one of several".
  const auto hasSeveralLevels = [&](const auto& record) { return record.Odds.size() > 1 && IsPromotion(record); };
  for (const auto& record : guaranteed) {
    if (hasSeveralLevels(record)) oneGuaranteed.push_back({record});
  }
  std::erase_if(guaranteed, hasSeveralLevels);

  auto table = std::make_shared<RewardInfoList>(id, info.RewardId);
  const auto store = [](Entries entries, RewardInfoList::Items& items, RewardInfoChanceGroup& odds) {
    items = std::move(entries.Items);
    odds = std::move(entries.Odds);
  };
  store(ReadEntries(info.PossibleItems, RewardInfoChanceType::Possible), table->Possible, table->PossibleOdds);
  store(ReadEntries(guaranteed, RewardInfoChanceType::Guaranteed), table->Guaranteed, table->GuaranteedOdds);
  store(ReadEntries(info.JackpotItems, RewardInfoChanceType::Jackpot), table->Jackpot, table->JackpotOdds);
  for (const Records& records : oneGuaranteed) {
    Entries entries = ReadEntries(records, RewardInfoChanceType::OneGuaranteed);
    if (entries.Items.empty()) continue;
    store(std::move(entries), table->OneGuaranteed.emplace_back(), table->OneGuaranteedOdds.emplace_back());
  }
  return table;
}

// On the campaign's screen the amounts of possible items begin at 0.
static bool MayBeNone(RewardInfoChanceType type) {
  const auto states = Morvent::UIManager::Instance().CurrentStates();
  return type == RewardInfoChanceType::Possible &&
         std::ranges::find(states, UIStateConstants::CAMPAIGN) != states.end();
}

static bool ComesBefore(const std::shared_ptr<RewardInfoItem>& first, const std::shared_ptr<RewardInfoItem>& second) {
  if (first->IsGroup != second->IsGroup) return first->IsGroup;
  return first->RewardInfoPromotion->Level < second->RewardInfoPromotion->Level;
}

RewardTableBuilder::Entries RewardTableBuilder::ReadEntries(const Records& records, RewardInfoChanceType type) const {
  Entries entries{.Items = {}, .Odds = {.GroupType = type, .Odds = {}}};
  const auto addChance = [&](int32_t min, int32_t max, double chance, const std::shared_ptr<RewardInfoItem>& item) {
    entries.Odds.Odds.push_back(std::make_shared<RewardInfoChance>(RewardInfoChance{min, max, chance, item}));
  };
  const bool mayBeNone = MayBeNone(type);
  for (const Client::TRewardItem& record : records) {
    if (IsPromotion(record)) continue;
    const auto item = std::make_shared<RewardInfoItem>(record, mayBeNone);
    for (const auto& odds : record.Odds) addChance(odds.Min, odds.Max, odds.Chance, item);
    // Items that the catalogue doesn't know have neither a name nor a picture, so only their chance is listed: without
    // it the others wouldn't add up. A kind of items has no id.
    const bool isKnown = record.GameItemId.empty() || _catalogue.GetModelById(record.GameItemId);
    if (isKnown) entries.Items.push_back(item);
  }
  RewardInfoList::Items promoted;
  for (const auto& promotion : PromotionsIn(records)) {
    promoted.push_back(std::make_shared<RewardInfoItem>("", "", promotion->IsGroup, nullptr, 0, promotion));
    addChance(1, 1, promotion->Chance, promoted.back());
  }
  std::ranges::stable_sort(promoted, ComesBefore);
  entries.Items.insert(entries.Items.end(), promoted.begin(), promoted.end());
  return entries;
}

// ---- Promotions

bool RewardTableBuilder::IsPromotion(const Client::TRewardItem& record) const {
  return _catalogue.GetGameItemById<GICharacterPromotion>(record.GameItemId) != nullptr;
}
std::shared_ptr<GICharacter> RewardTableBuilder::PromotedBy(const std::string& promotionId) const {
  return _catalogue.GetGameItemById<GICharacter>(
      _catalogue.GetGameItemById<GICharacterPromotion>(promotionId)->CharacterId());
}

// Returns a promotion for each level that the records may bring, in the order received.
RewardTableBuilder::Promotions RewardTableBuilder::PromotionsIn(const Records& records) const {
  const bool showsOnlyLevels = ShowsOnlyLevels(records);
  Promotions promotions;
  std::map<std::string, std::shared_ptr<RewardInfoPromotion>> promotionsByKey;
  for (const Client::TRewardItem& record : records) {
    if (!IsPromotion(record)) continue;
    for (const auto& odds : record.Odds) {
      const std::string level = std::to_string(odds.Min);
      auto& promotion = promotionsByKey[showsOnlyLevels ? level : record.GameItemId + "_" + level];
      if (promotion) {
        promotion->IsGroup = true;
        promotion->Chance += odds.Chance;
        continue;
      }
      auto character = PromotedBy(record.GameItemId);
      const bool isNameless = !character;  // then it is shown like one of several characters
      promotion = std::make_shared<RewardInfoPromotion>(
          RewardInfoPromotion{odds.Min, isNameless, odds.Chance, std::move(character)});
      promotions.push_back(promotion);
    }
  }
  return promotions;
}

// With promotions of many characters the table would be too long, so only their levels are listed.
bool RewardTableBuilder::ShowsOnlyLevels(const Records& records) const {
  static constexpr size_t MIN_PROMOTION_GROUPING = 5;
  std::set<std::string> promotions;
  for (const Client::TRewardItem& record : records) {
    if (IsPromotion(record)) promotions.insert(record.GameItemId);
  }
  return promotions.size() > MIN_PROMOTION_GROUPING;
}

}  // namespace Quib
