#include "source/Features/Gacha/GachaSetupLoader.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemGachaPrioritization.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

GachaSetupLoader::GachaSetupLoader(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<AssetFacade> assetFacade)
    : _inventoryFacade(std::move(inventoryFacade)), _assetFacade(std::move(assetFacade)) {}

// ---- The tags and their wheels

// Returns a reference for each tag, in the order in which the tags first appear. If several groups have the same tag,
// the one with the greatest weight counts.
std::vector<GachaSetupLoader::WeightedReference> GachaSetupLoader::WeightedReferences() const {
  std::vector<WeightedReference> references;
  const auto offer =
      _inventoryFacade->GetFirstOrDefaultItemByType<PlayerItemGachaPrioritization>(EPlayerItemType::Gacha);
  if (!offer) return references;
  for (const auto& group : offer->GachaPrioritizedModelGroups) {
    for (const auto& [tag, tagReference] : group->PrioritizedModelReferences) {
      const auto weighted =
          std::ranges::find(references, tag, [](const WeightedReference& one) { return one.Element->Tag; });
      if (weighted == references.end()) {
        references.push_back({tagReference, group->Weight});
      } else if (group->Weight > weighted->GroupWeight) {
        *weighted = {tagReference, group->Weight};
      }
    }
  }
  return references;
}

std::vector<GachaSetupLoader::Reference> GachaSetupLoader::GetGachaReferences() const {
  std::vector<Reference> references;
  for (WeightedReference& weighted : WeightedReferences()) references.push_back(std::move(weighted.Element));
  return references;
}
GachaSetupLoader::Reference GachaSetupLoader::GetGachaReferenceByTag(std::string_view tag) const {
  const auto references = GetGachaReferences();
  const auto found = std::ranges::find(references, tag, [](const Reference& one) { return one->Tag; });
  return tag.empty() || found == references.end() ? nullptr : *found;
}

GachaSetupLoader::Gacha GachaSetupLoader::GetGachaByTag(std::string_view tag, int32_t positionDelta) const {
  const Reference reference = GetGachaReferenceByTag(tag);
  const int32_t count = reference ? int32_t(reference->ModelReferences.size()) : 0;
  if (count == 0) return nullptr;
  const int32_t position = (reference->CurrentPosition + positionDelta) % count;
  return std::dynamic_pointer_cast<GIGacha>(
      reference->ModelReferences[size_t(position < 0 ? position + count : position)].Model());
}

std::string GachaSetupLoader::GetGachaTagByGachaId(std::string_view id) const {
  const WeightedReference* found = nullptr;
  const auto references = WeightedReferences();
  for (const WeightedReference& weighted : references) {
    const bool has = std::ranges::count(weighted.Element->ModelReferences, id, &GIModelReference::ModelId) > 0;
    if (has && (!found || weighted.GroupWeight > found->GroupWeight)) found = &weighted;
  }
  return found ? found->Element->Tag : "";
}

// ---- How they look

GachaSetupLoader::Look GachaSetupLoader::LookOf(const Reference& reference) const {
  const std::string tag = Engine::ToLower(reference->Tag);
  if (tag.find("tutorial") != std::string::npos || tag.find("ftue") != std::string::npos) return nullptr;
  const auto pathOf = [&](EAssetType type) { return _assetFacade->GetAssetEnginePath(reference->AssetsMap()[type]); };
  const auto textOf = [&](std::string_view type, EAssetType otherwise) {
    return LocalizationFacade::GetLocalizationKey(&*reference, type, &*reference, otherwise);
  };
  const std::string isRegional = pathOf(EAssetType::GachaIsRegionalBool);
  GachaImpl look;
  look.ButtonImage = pathOf(EAssetType::GachaButtonImage);
  look.Gacha = pathOf(EAssetType::GachaWheel);
  if (isRegional.empty() || look.ButtonImage.empty() || look.Gacha.empty()) return nullptr;
  look.Name = reference->Tag;
  look.CharacterGameItemId = pathOf(EAssetType::GachaCharacterGameItemId);
  look.IsCharacterSpecialAnimation = reference->IsSpecialCharacterAnimation;
  look.IsRegional = Engine::ToLower(isRegional) == "true";
  look.Weight = reference->Weight;
  look.TitleKey = textOf("TITLE", EAssetType::TitleKey);
  look.DescriptionKey = textOf("DESCRIPTION", EAssetType::DescriptionKey);
  look.ShortDescriptionKey = textOf("SHORT_DESCRIPTION", EAssetType::TitleKey);
  return std::make_shared<GachaImpl>(std::move(look));
}

GachaSetupLoader::Look GachaSetupLoader::GetGachaImplByTag(std::string_view tag) const {
  const Reference reference = GetGachaReferenceByTag(tag);
  return reference ? LookOf(reference) : nullptr;
}

// Event wheels are hidden until the tutorial is completed.
std::vector<GachaSetupLoader::Look> GachaSetupLoader::GetGachaImpls() const {
  const auto events = The<LiveOpsEventFacade>();
  const bool hidesEvents = events && !TutorialStatus::IsCompleted();
  std::vector<Look> looks;
  for (const Reference& reference : GetGachaReferences()) {
    if (hidesEvents && events->GetPlayerEventForGachaTag(reference->Tag)) continue;
    if (Look look = LookOf(reference)) looks.push_back(std::move(look));
  }
  return looks;
}

std::string GachaSetupLoader::GetDefaultTag() const {
  const auto looks = GetGachaImpls();
  const auto first = std::ranges::min_element(looks, {}, [](const Look& look) { return look->Weight; });
  return first == looks.end() ? "" : (*first)->Name;
}

// ---- Refreshing

void GachaSetupLoader::RefreshGacha(
    Engine::Callback<void(const std::vector<std::shared_ptr<PlayerItem>>&)> callback) const {
  const auto offer = _inventoryFacade->GetFirstOrDefaultItemByType(EPlayerItemType::Gacha);
  if (!offer) return callback({});
  _inventoryFacade->RefreshItemByUniqueId(offer->PlayerItemId, std::move(callback));
}

}  // namespace Quib
