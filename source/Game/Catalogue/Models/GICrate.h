#pragma once

#include "protocol/crates.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

struct RecommendedCharacter;

// A box of rewards that takes some time to open. Until then, other players may fight for it.
class GICrate : public CatalogueItem<Client::TCrate, GameItemType::Crate> {
 public:
  ECrateRarity Rarity() const;
  const std::string& HashReference() const { return Data().HashReference; }  // of its rewards
  int64_t TimeToOpenMillis() const { return Data().TimeToOpenMillis; }
  std::string TierLocKey() const { return Data().Tier.empty() ? "crate_tier_1" : std::string(Data().Tier); }

  // ---- The battle for it

  using Restrictions = Client::Nested<Client::TBrawlCharacterRestrictions>;  // not set: anybody may fight
  const Restrictions& AttackerRestrictions() const { return Data().AttackersRestrictions; }
  const Restrictions& DefenderRestrictions() const { return Data().DefendersRestrictions; }
  bool HasRestrictedToons() const { return AttackerRestrictions().IsSet() || DefenderRestrictions().IsSet(); }
  const Client::Nested<Client::TTotem>& Totem() const { return Data().Totem; }
  bool HasTotem() const { return Totem().IsSet(); }
  std::vector<RecommendedCharacter> RecommendedAttackers() const;
  std::vector<RecommendedCharacter> RecommendedDefenders() const;
};

}  // namespace Quib
