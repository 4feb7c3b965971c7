#pragma once

#include "engine/core/Any.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"

namespace Quib {

namespace Client {
struct TPrioritizedModelReference;
struct TPrioritizedModelReferenceGroup;
}  // namespace Client
class GIModel;

struct GIModelReference {
  std::string ModelId;
  std::shared_ptr<GIModel> Model() const;  // null if unknown
};

// An element of a list from which the player can choose, and how it is shown there.
class PrioritizedElement : public Engine::Object, public IAssetMapHolder {
 public:
  std::string Tag;
  // The lightest reference comes first. If several groups have a reference with the same tag, the heaviest group wins.
  int16_t Weight = 0;
  int32_t LevelRequirement = 0;
  std::string Description;  // the key of a text, or a currency
  EPrioritizedElementDescriptionType DescriptionType = EPrioritizedElementDescriptionType::Currency;
  EPrioritizedElementVisibility ElementVisibility = EPrioritizedElementVisibility::Available;

  const std::string& ItemName() const override { return Tag; }
  const AssetMap& AssetsMap() const override { return _assetsMap; }

 protected:
  PrioritizedElement() = default;
  template <class Record>
  explicit PrioritizedElement(const Record& record);

 private:
  AssetMap _assetsMap;
};

// A reference to several models, one after the other.
class PrioritizedModelReference : public PrioritizedElement, public ILocalizableItem {
 public:
  bool IsTutorial = false;
  bool IsSpecialCharacterAnimation = false;
  std::vector<GIModelReference> ModelReferences;
  int16_t CurrentPosition = 0;   // in ModelReferences
  int64_t NextRotationTime = 0;  // the server's, in milliseconds; 0 or less: never

  PrioritizedModelReference() = default;
  explicit PrioritizedModelReference(const Client::TPrioritizedModelReference& record);

  const std::string& ItemName() const override { return Tag; }
  std::string GetLocalizationKey(std::string_view keyType) const override;

 private:
  Client::SortedMap<std::string, std::string> _texts;
};

class PrioritizedModelReferenceGroup : public PrioritizedElement {
 public:
  Engine::OrderedMap<std::string, std::shared_ptr<PrioritizedModelReference>> PrioritizedModelReferences;  // by tag

  PrioritizedModelReferenceGroup() = default;
  explicit PrioritizedModelReferenceGroup(const Client::TPrioritizedModelReferenceGroup& record);
};

}  // namespace Quib
