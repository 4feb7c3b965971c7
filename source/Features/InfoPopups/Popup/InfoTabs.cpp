#include "source/Features/InfoPopups/Popup/InfoTabs.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/InfoPopups/Popup/InfoPopupViewModel.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RewardsTabViewModel, TabElementViewModel, ShowLoadingWheel, IsUnknown, ShowNoGuaranteedRewardsNotice,
         ShowNoPossibleRewardsNotice, RewardOdds);
DESCRIBE(AllowedToonsTabViewModel, TabElementViewModel, HasAttackerInfo, HasDefenderInfo, AttackerDescription,
         DefenderDescription, AllowedAttackers, AllowedDefenders);
DESCRIBE(SpecialMechanicsTabViewModel, TabElementViewModel, _totem);

int32_t RewardsTabViewModel::GetTabId() const { return int32_t(EBrawlRestrictionsTabId::Rewards); }
int32_t AllowedToonsTabViewModel::GetTabId() const { return int32_t(EBrawlRestrictionsTabId::AllowedToons); }
int32_t SpecialMechanicsTabViewModel::GetTabId() const { return int32_t(EBrawlRestrictionsTabId::SpecialMechanics); }

// ---- Rewards

void RewardsTabViewModel::OnTabSelected(const Engine::Any& context) {
  ClearBindings();
  const auto* page = context.As<InfoPage>();
  if (!page) return;
  _isOfCrate = page->Rewards == EInfoRewards::Crate;
  if (page->RewardTable) return Show(page->RewardTable);
  if (page->Rewards != EInfoRewards::None) RequestTable(*page);
}

// Only the response to the last request counts: responses may arrive in any order.
void RewardsTabViewModel::RequestTable(const InfoPage& page) {
  const auto rewards = The<RewardsFacade>();
  const auto request = page.Rewards == EInfoRewards::Crate   ? &RewardsFacade::GetRewardHashInfo
                       : page.Rewards == EInfoRewards::Wheel ? &RewardsFacade::GetGachaRewardHashInfo
                                                             : &RewardsFacade::GetProductRewardInfo;
  ShowLoadingWheel = true;
  const auto callback = _table.MakeCallback([this](const Table& table) { table ? Show(table) : ShowNothing(); },
                                            [this] { ShowNothing(); });
  (*rewards.*request)(page.RewardId, callback, callback);
}

void RewardsTabViewModel::ShowNothing() {
  ShowLoadingWheel = false;
  IsUnknown = true;
}

void RewardsTabViewModel::Show(const Table& rewards) {
  const auto table = The<RewardInjection>()->GetUpdatedRewards(rewards->Id, rewards);
  ShowLoadingWheel = false;
  ShowNoGuaranteedRewardsNotice = _isOfCrate && table->Guaranteed.empty() && table->OneGuaranteed.empty();
  ShowNoPossibleRewardsNotice = _isOfCrate && table->Possible.empty();
  RewardOdds = OddsOf(*table);
}

void RewardsTabViewModel::OnTabUnselected() {
  _table.Forget();
  ClearBindings();
}

// ---- Who may fight

static std::string RulesOf(const StageRestrictions* rules) {
  std::string lines;
  if (!rules) return lines;
  for (const GISlotRuleLocalization& rule : rules->SlotRuleLocalizations) {
    lines += (lines.empty() ? " - " : "\n - ") + Localized(rule.LocKey);
  }
  return lines;
}

std::vector<CharacterEntry> AllowedToonsTabViewModel::AllowedCharacters(
    const StageRestrictions& rules, const std::vector<RecommendedCharacter>& recommended) {
  using Fighter = std::tuple<bool, int32_t, CharacterFacade::Character>;  // recommended, power, character
  std::vector<Fighter> fighters;
  std::vector<std::string> ids;  // in the order of the rules, which decides between equals
  for (const GISlotRule& rule : rules.SlotRules) {
    std::ranges::copy_if(rule.RequiredCharacters, std::back_inserter(ids),
                         [&](const auto& id) { return std::ranges::find(ids, id) == ids.end(); });
  }
  for (const std::string& id : ids) {
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(id);
    if (!character || character->IsUncollectableForPlayer()) continue;
    const bool isRecommended = std::ranges::count(recommended, id, &RecommendedCharacter::CharacterId) > 0;
    fighters.emplace_back(isRecommended, character->GetAttributes()->Power(), character);
  }
  std::ranges::stable_sort(fighters, std::greater(), [](const Fighter& fighter) {
    return std::pair(std::get<0>(fighter), std::get<1>(fighter));
  });
  std::vector<CharacterEntry> entries;
  for (auto& [isRecommended, power, character] : fighters) entries.push_back({character, isRecommended});
  return entries;
}

void AllowedToonsTabViewModel::OnTabSelected(const Engine::Any& context) {
  ClearBindings();
  const auto* page = context.As<InfoPage>();
  if (!page || !page->Crate) return;
  const auto attackers = StageRestrictions::Of(page->Crate->AttackerRestrictions()),
             defenders = StageRestrictions::Of(page->Crate->DefenderRestrictions());
  AttackerDescription = RulesOf(attackers.get());
  DefenderDescription = RulesOf(defenders.get());
  if (attackers) AllowedAttackers = AllowedCharacters(*attackers, page->Crate->RecommendedAttackers());
  if (defenders) AllowedDefenders = AllowedCharacters(*defenders, page->Crate->RecommendedDefenders());
  HasAttackerInfo = !AttackerDescription->empty() || !AllowedAttackers->empty();
  HasDefenderInfo = !DefenderDescription->empty() || !AllowedDefenders->empty();
}

// ---- The totem

void SpecialMechanicsTabViewModel::OnTabSelected(const Engine::Any& context) {
  const auto* page = context.As<InfoPage>();
  const auto totem = page && page->Crate ? InjectedSkillsTotemInfo::Of(page->Crate->Totem()) : nullptr;
  ShowPart(_totem, totem ? Engine::Any(totem) : Engine::Any());
}
void SpecialMechanicsTabViewModel::OnTabUnselected() { ShowPart(_totem, {}); }

}  // namespace Quib
