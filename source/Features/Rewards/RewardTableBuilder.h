#pragma once

#include "source/Features/Rewards/RewardInfoList.h"

namespace Quib {

namespace Client {
struct TRewardInfo;
}
class GameItemService;

// Converts the server's records of a reward into the table of the info popups: a character's promotion becomes an entry
// for each level that it may bring.
class RewardTableBuilder {
 public:
  explicit RewardTableBuilder(const GameItemService& catalogue) : _catalogue(catalogue) {}
  std::shared_ptr<RewardInfoList> Build(const std::string& id, const Client::TRewardInfo& info) const;

 private:
  using Records = std::vector<Client::TRewardItem>;
  struct Entries {
    RewardInfoList::Items Items;
    RewardInfoChanceGroup Odds;
  };
  using Promotions = std::vector<std::shared_ptr<RewardInfoPromotion>>;
  Entries ReadEntries(const Records& records, RewardInfoChanceType type) const;
  Promotions PromotionsIn(const Records& records) const;
  bool ShowsOnlyLevels(const Records& records) const;
  bool IsPromotion(const Client::TRewardItem& record) const;
  std::shared_ptr<GICharacter> PromotedBy(const std::string& promotionId) const;

  const GameItemService& _catalogue;
};

}  // namespace Quib
