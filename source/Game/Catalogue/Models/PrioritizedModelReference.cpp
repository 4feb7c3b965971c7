#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/model_references.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

std::shared_ptr<GIModel> GIModelReference::Model() const {
  return Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetModelById(ModelId);
}

template <class Record>
PrioritizedElement::PrioritizedElement(const Record& record)
    : Tag(record.Tag),
      Weight(record.Weight),
      LevelRequirement(record.LevelRequirement),
      Description(record.Description),
      DescriptionType(ThriftEnumConversion::ToDescriptionType(record.DescriptionType)),
      ElementVisibility(ThriftEnumConversion::ToVisibility(record.ElementVisibility)),
      _assetsMap(record.AssetsMap) {}

static bool IsOfTutorial(const std::string& tag) {
  const std::string lower = Engine::ToLower(tag);
  return lower.find("tutorial") != std::string::npos || lower.find("ftue") != std::string::npos;
}

PrioritizedModelReference::PrioritizedModelReference(const Client::TPrioritizedModelReference& record)
    : PrioritizedElement(record),
      IsTutorial(IsOfTutorial(Tag)),
      IsSpecialCharacterAnimation(record.SpecialAnimationOverride),
      CurrentPosition(record.CurrentPosition),
      NextRotationTime(record.NextRotationTime),
      _texts(record.LocalizationKeysMap) {
  for (const std::string& id : record.ModelReferenceIdentifier) ModelReferences.push_back({id});
}

std::string PrioritizedModelReference::GetLocalizationKey(std::string_view keyType) const {
  return TextIn(_texts, keyType);
}

PrioritizedModelReferenceGroup::PrioritizedModelReferenceGroup(const Client::TPrioritizedModelReferenceGroup& record)
    : PrioritizedElement(record) {
  for (const auto& reference : record.PrioritizedModelReferences) {
    PrioritizedModelReferences.emplace(reference.Tag, std::make_shared<PrioritizedModelReference>(reference));
  }
}

}  // namespace Quib
