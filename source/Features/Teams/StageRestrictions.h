#pragma once

#include <string>
#include <vector>

#include "client/Record.h"
#include "engine/core/Object.h"

namespace Quib {

namespace Client {
struct TBrawlCharacterRestrictions;
struct TCharacterRestriction;
struct TCharacterRestrictionLocalization;
struct TStage;
}  // namespace Client

// Reserves places in a team for certain characters.
struct GISlotRule {
  std::string Identifier;
  int32_t AffectedSlots = 0;
  bool Mandatory = false;                       // the battle can't begin until they are filled
  std::vector<std::string> RequiredCharacters;  // empty: any character
  int32_t MinPromotion = 0, MinLevel = 0, MinRank = 0, MinTune = 0;

  GISlotRule() = default;
  explicit GISlotRule(const Client::TCharacterRestriction& record);
};

struct GISlotRuleLocalization {
  std::string LocKey;
  std::vector<std::string> RelatedRules;  // ids of GISlotRules

  GISlotRuleLocalization() = default;
  explicit GISlotRuleLocalization(const Client::TCharacterRestrictionLocalization& record);
};

// Which characters may fight on one side of a battle, and the texts about it.
class StageRestrictions : public Engine::Object {
 public:
  std::vector<GISlotRule> SlotRules;
  std::vector<GISlotRuleLocalization> SlotRuleLocalizations;
  std::string MandatorySlotRuleLocalization;

  StageRestrictions() = default;
  explicit StageRestrictions(const Client::TStage& record);
  explicit StageRestrictions(const Client::TBrawlCharacterRestrictions& record);
  StageRestrictions(const std::vector<Client::TCharacterRestriction>& restrictions,
                    const std::vector<Client::TCharacterRestrictionLocalization>& localizations,
                    std::string mandatoryLocalization);
  // Returns null if the record isn't set, so that all characters may fight.
  static std::shared_ptr<StageRestrictions> Of(const Client::Nested<Client::TBrawlCharacterRestrictions>& record);
};

}  // namespace Quib
