#include "source/Features/Teams/StageRestrictions.h"

#include "protocol/campaign_stages.h"
#include "protocol/crates.h"

namespace Quib {

GISlotRule::GISlotRule(const Client::TCharacterRestriction& record)
    : Identifier(record.Identifier),
      AffectedSlots(record.AffectedSlots),
      Mandatory(record.Mandatory),
      RequiredCharacters(record.RequiredCharacters),
      MinPromotion(record.MinPromotion),
      MinLevel(record.MinLevel),
      MinRank(record.MinRank),
      MinTune(record.MinTune) {}

GISlotRuleLocalization::GISlotRuleLocalization(const Client::TCharacterRestrictionLocalization& record)
    : LocKey(record.LocalizationKey), RelatedRules(record.RelatedCharacterRestrictionRuleIds) {}

StageRestrictions::StageRestrictions(const Client::TStage& record)
    : StageRestrictions(record.CharacterRestrictionList, record.CharacterRestrictionLocalizationList,
                        record.MandatoryLocalization) {}
StageRestrictions::StageRestrictions(const Client::TBrawlCharacterRestrictions& record)
    : StageRestrictions(record.CharacterRestrictionList, record.CharacterRestrictionLocalizationList,
                        record.MandatoryLocalization) {}
StageRestrictions::StageRestrictions(const std::vector<Client::TCharacterRestriction>& restrictions,
                                     const std::vector<Client::TCharacterRestrictionLocalization>& localizations,
                                     std::string mandatoryLocalization)
    : SlotRules(restrictions.begin(), restrictions.end()),
      SlotRuleLocalizations(localizations.begin(), localizations.end()),
      MandatorySlotRuleLocalization(std::move(mandatoryLocalization)) {}

std::shared_ptr<StageRestrictions> StageRestrictions::Of(
    const Client::Nested<Client::TBrawlCharacterRestrictions>& record) {
  return record.IsSet() ? std::make_shared<StageRestrictions>(*record) : nullptr;
}

}  // namespace Quib
