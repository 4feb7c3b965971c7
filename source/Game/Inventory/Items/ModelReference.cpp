#include "source/Game/Inventory/Items/ModelReference.h"

#include "protocol/model_references.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

ModelReference::ModelReference(const Client::TPrioritizedModelReference& record)
    : ModelReferenceId(record.ModelReferenceIdentifier.empty() ? "" : record.ModelReferenceIdentifier[0]),
      Tag(record.Tag),
      DescriptionType(ThriftEnumConversion::ToDescriptionType(record.DescriptionType)),
      Description(record.Description),
      AssetsMap(record.AssetsMap),
      Weight(record.Weight),
      LevelRequirement(record.LevelRequirement),
      Visibility(ThriftEnumConversion::ToVisibility(record.ElementVisibility)) {}

}  // namespace Quib
