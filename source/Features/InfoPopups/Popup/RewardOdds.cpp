#include "source/Features/InfoPopups/Popup/RewardOdds.h"

#include <fmt/format.h>

#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

DESCRIBE(RewardChanceGroupViewModel, InitializableViewModel, Title, Odds);
DESCRIBE(RewardChanceViewModel, InitializableViewModel, OddString, _reward);

// ---- From the server's table to groups

static constexpr double _unknownChance = -1;

static void Add(std::vector<std::shared_ptr<RewardOddsGroup>>& groups, RewardInfoChanceType type,
                const RewardInfoList::Items& items, const RewardInfoChanceGroup& chanceGroup) {
  if (items.empty()) return;
  auto group = std::make_shared<RewardOddsGroup>(RewardOddsGroup{type, chanceGroup.Odds});
  for (const auto& item : items) {
    if (std::ranges::count(chanceGroup.Odds, item, &RewardInfoChance::Item) > 0) continue;
    group->Odds.push_back(
        std::make_shared<RewardInfoChance>(RewardInfoChance{item->Drop->Min, item->Drop->Max, _unknownChance, item}));
  }
  groups.push_back(std::move(group));
}

std::vector<std::shared_ptr<RewardOddsGroup>> OddsOf(const RewardInfoList& table) {
  std::vector<std::shared_ptr<RewardOddsGroup>> groups;
  Add(groups, RewardInfoChanceType::Guaranteed, table.Guaranteed, table.GuaranteedOdds);
  for (size_t i = 0; i < table.OneGuaranteed.size(); ++i) {
    const bool isListed = i < table.OneGuaranteedOdds.size();
    Add(groups, RewardInfoChanceType::OneGuaranteed, table.OneGuaranteed[i],
        isListed ? table.OneGuaranteedOdds[i] : RewardInfoChanceGroup());
  }
  Add(groups, RewardInfoChanceType::Possible, table.Possible, table.PossibleOdds);
  Add(groups, RewardInfoChanceType::Jackpot, table.Jackpot, table.JackpotOdds);
  return groups;
}

// ---- A group

static const char* TitleKeyOf(RewardInfoChanceType type) {
  switch (type) {
    case RewardInfoChanceType::Guaranteed:
      return "store_product_popup_guaranteed_rewards";
    case RewardInfoChanceType::OneGuaranteed:
      return "info_button_guaranteed_one";
    case RewardInfoChanceType::Possible:
      return "info_button_gacha_possible_rwd";
    case RewardInfoChanceType::Jackpot:
      return "info_button_gacha_jackpot";
  }
  return "";
}

void RewardChanceGroupViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  Title = Localized(TitleKeyOf(_data->Type));
  Odds = _data->Odds;
}

// ---- A chance

static std::string NameOf(const RewardInfoItem& reward) {
  if (reward.RewardInfoPromotion) return reward.RewardInfoPromotion->GetTitle();
  const auto item = reward.Drop ? reward.Drop->GetGameItem() : nullptr;
  if (!item) return Localized(reward.IsGroup ? reward.DescriptionKey : "info_button_unknown_reward");
  if (const auto gadget = std::dynamic_pointer_cast<GIGadgetDrop>(item)) return gadget->GetGadgetName();
  return ItemFacts::Of(item).Name;
}

static std::string TextOf(const RewardInfoChance& reward) {
  static constexpr double tooSmallToShow = 0.01;
  const std::string name = NameOf(*reward.Item);
  if (reward.Chance < 0) return name;
  if (reward.Chance < tooSmallToShow) {
    return Localized("info_button_less_than_drop_chance", reward.Min, name, reward.Max);
  }
  return Localized("info_button_drop_chance", reward.Min, name, reward.Max, fmt::format("{:.2f}", reward.Chance));
}

// The cell shows the amount of this chance: the reward itself may span several.
static std::shared_ptr<RewardInfoItem> AmountOf(const RewardInfoChance& reward) {
  auto item = std::make_shared<RewardInfoItem>(*reward.Item);
  item->Drop->Min = reward.Min;
  item->Drop->Max = reward.Max;
  return item;
}

void RewardChanceViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  OddString = TextOf(*_data);
  ShowPart(_reward, AmountOf(*_data));
}

}  // namespace Quib
