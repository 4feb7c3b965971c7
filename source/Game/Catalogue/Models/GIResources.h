#pragma once

#include "protocol/consumables.h"
#include "source/Game/Catalogue/CharacterUpgradeInfo.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

// What players collect and spend.
namespace Quib {

class GICurrency : public CatalogueItem<Client::TCurrency, GameItemType::Currency, GIBaseCappedItem> {
 public:
  CurrencyBehaviour Behaviour() const;
};

class GIToken : public CatalogueItem<Client::TToken, GameItemType::Token, GIBaseCappedItem> {
 public:
  TokenBehaviour Behaviour() const;
};

class GIPotion : public CatalogueItem<Client::TPotion, GameItemType::Potion, GIBaseCappedItem> {
 public:
  int32_t ExperiencePoints() const { return Data().ExperiencePoints; }  // for the character who drinks it
};

class GIMaterial : public CatalogueItem<Client::TMaterial, GameItemType::Material, GIBaseCappedItem> {
 public:
  EResourceQualifier Qualifier() const;
  float GetQualifierValue() const { return QualifierValue(Qualifier()); }
  const std::vector<std::string>& RelatedRegionList() const {
    return Data().RelatedRegionList;
  }  // the first one counts
  // Whether the resource is for characters with that tag.
  bool MatchCharacter(EItemReferenceListBehaviorType behaviorType, const std::string& relationTag) const {
    return CharacterUpgradeInfo().FindRelationTag(behaviorType, relationTag);
  }
  Quib::CharacterUpgradeInfo CharacterUpgradeInfo() const {  // empty if the resource is for no character in particular
    return Quib::CharacterUpgradeInfo(Data().CharacterUpgradeInfo);
  }
};

}  // namespace Quib
