#pragma once

#include "protocol/crates.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

class InjectedSkillsTotemInfo;
class StageRestrictions;
struct RecommendedCharacter;

// A box of rewards that takes its time to open; until then others may fight for it.
class GICrate : public CatalogueItem<Client::TCrate, GameItemType::Crate> {
 public:
  ECrateRarity Rarity() const;
  const std::string& HashReference() const { return Data().HashReference; }  // of its rewards
  int64_t TimeToOpenMillis() const { return Data().TimeToOpenMillis; }
  std::string TierLocKey() const { return Data().Tier.empty() ? "crate_tier_1" : std::string(Data().Tier); }

  // ---- The battle for it, defined in source/Features/Raids

  std::shared_ptr<StageRestrictions> AttackerRestrictions() const;  // none: anybody may fight
  std::shared_ptr<StageRestrictions> DefenderRestrictions() const;
  bool HasRestrictedToons() const {
    return Data().AttackersRestrictions.IsSet() || Data().DefendersRestrictions.IsSet();
  }
  std::shared_ptr<InjectedSkillsTotemInfo> TotemInfo() const;  // none: the arena has no totem
  bool HasTotem() const { return Data().Totem.IsSet(); }
  std::vector<RecommendedCharacter> RecommendedAttackers() const;
  std::vector<RecommendedCharacter> RecommendedDefenders() const;
};

}  // namespace Quib
