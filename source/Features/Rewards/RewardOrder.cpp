// The order of the rewards on the screen: those of one item are added up, and the best come first.

#include <algorithm>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Reward = RewardSystemHelper::Reward;

// ---- Grouping

// Promotions aren't added up, since their amount is a level; nor are rewards without an item.
static bool AreStackable(const BaseRewardData& a, const BaseRewardData& b) {
  auto isPromotion = &RewardSystemHelper::RewardIsOfType<PromotionRewardData>;
  return !isPromotion(a) && !isPromotion(b) && a.GameItem && b.GameItem && a.GameItem->Id() == b.GameItem->Id();
}

void RewardSystemHelper::GroupRewards(const Rewards& rewards, Rewards& result,
                                      std::initializer_list<Criterion> nonStackable) {
  if (rewards.empty()) return;
  Rewards left = rewards, grouped;
  for (Criterion isNonStackable : nonStackable) {
    auto stay = std::ranges::stable_partition(left, [&](const Reward& reward) { return isNonStackable(*reward); });
    grouped.insert(grouped.end(), left.begin(), stay.begin());
    left.erase(left.begin(), stay.begin());
  }
  for (const Reward& reward : left) {
    auto same = std::ranges::find_if(grouped, [&](const Reward& one) { return AreStackable(*one, *reward); });
    if (same == grouped.end()) {
      grouped.push_back(reward);
    } else {
      (*same)->Amount += reward->Amount;
    }
  }
  result = std::move(grouped);
}

// The server may not have listed the new promotions yet, but the next reward has to be compared with them.
static void AddToOwned(const CharacterPromotionFacade::Rewards& promotions) {
  const auto characters = The<CharacterFacade>();
  for (const auto& promotion : promotions) {
    const auto character =
        promotion->GameItem ? characters->GetCharacterByGameItemId(promotion->GameItem->Id()) : nullptr;
    if (character && character->PromotionOwned() < promotion->Amount) {
      characters->UpdateOwnedCharacterPromotions({{character->GameItemId(), promotion->Amount}});
    }
  }
}

void RewardSystemHelper::GroupDuplicatedPromotions(const Rewards& tazoRewards,
                                                   CharacterPromotionFacade::Duplicates& result) {
  result.clear();
  CharacterPromotionFacade::Rewards promotions;
  for (const Reward& reward : tazoRewards) {
    if (auto promotion = std::dynamic_pointer_cast<PromotionRewardData>(reward)) promotions.push_back(promotion);
  }
  if (promotions.empty()) return;
  auto facade = The<CharacterPromotionFacade>();
  if (facade->HasDuplicateOrUpgradePromotions(promotions)) facade->CreateDuplicatesUpgradesData(promotions, result);
  AddToOwned(promotions);
  facade->UpdateOldOwnedPromotionLevel(promotions);
}

// ---- Sorting: by the first number, then by the next one, the greater first

using Ranks = std::tuple<int32_t, int32_t, int32_t, std::string_view>;

static Ranks TazoRanks(const Reward& reward) {
  if (RewardSystemHelper::RewardIsOfType<PromotionRewardData>(*reward)) {
    return {1, reward->Amount, 0, reward->GameItem ? std::string_view(reward->GameItem->Name()) : ""};
  }
  auto* pieces = dynamic_cast<const CharacterPieceRewardData*>(reward.get());
  return pieces ? Ranks{0, pieces->Rarity, pieces->EndCountPieces(), ""} : Ranks{-1, 0, 0, ""};
}

template <class T>
static bool Is(const Reward& reward) {
  return dynamic_cast<const T*>(reward->GameItem.get()) != nullptr;
}
static Ranks CommonRanks(const Reward& reward) {
  const int32_t kind = Is<GIPlayerTitle>(reward)                                       ? 5
                       : RewardSystemHelper::RewardIsOfType<GadgetRewardData>(*reward) ? 4
                       : Is<GIMaterial>(reward)                                        ? 3
                       : Is<GICurrency>(reward)                                        ? 2
                       : Is<GIGameEnergy>(reward)                                      ? 1
                                                                                       : 0;
  return {kind, kind ? reward->Amount : 0, 0, ""};  // rewards of other kinds keep their order
}

using Comparison = RewardSystemHelper::Comparison;

static void Sort(RewardSystemHelper::Rewards& rewards, const Comparison& comparison, bool isDescending,
                 Ranks (*ranks)(const Reward&)) {
  std::ranges::stable_sort(rewards, [&](const Reward& a, const Reward& b) {
    if (!comparison) return ranks(a) > ranks(b);
    return isDescending ? comparison(*b, *a) < 0 : comparison(*a, *b) < 0;
  });
}

void RewardSystemHelper::SortTazoRewards(Rewards& rewards, const Comparison& comparison, bool isDescending) {
  Sort(rewards, comparison, isDescending, &TazoRanks);
}
void RewardSystemHelper::SortCommonRewards(Rewards& rewards, const Comparison& comparison, bool isDescending) {
  Sort(rewards, comparison, isDescending, &CommonRanks);
}

}  // namespace Quib
