#pragma once

#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Client {
struct TPrioritizedModelReference;
}

// An element of a list whose order the server determines: the model that it stands for, and how it is shown there.
class ModelReference : public Engine::Object {
 public:
  std::string ModelReferenceId;  // "": the server names none
  std::string Tag;
  EPrioritizedElementDescriptionType DescriptionType = EPrioritizedElementDescriptionType::Currency;
  std::string Description;
  AssetMap AssetsMap;
  int32_t Weight = 0, LevelRequirement = 0;
  EPrioritizedElementVisibility Visibility = EPrioritizedElementVisibility::Available;

  ModelReference() = default;
  explicit ModelReference(const Client::TPrioritizedModelReference& record);
};

}  // namespace Quib
