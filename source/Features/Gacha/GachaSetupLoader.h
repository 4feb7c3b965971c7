#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class AssetFacade;
class GIGacha;
class InventoryFacade;
class PlayerItem;
class PrioritizedModelReference;
struct GachaImpl;

// The wheels that the player is offered, and their looks. Several wheels may share a tag and replace each other in
// turn. The inventory is read at each call, so that a new configuration takes effect at once.
class GachaSetupLoader : public Engine::Object {
 public:
  using Gacha = std::shared_ptr<GIGacha>;
  using Reference = std::shared_ptr<PrioritizedModelReference>;  // the server's configuration of a tag
  using Look = std::shared_ptr<GachaImpl>;

  GachaSetupLoader(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<AssetFacade> assetFacade);

  // ---- All return null or "" if there is none

  Reference GetGachaReferenceByTag(std::string_view tag) const;
  std::vector<Reference> GetGachaReferences() const;  // a reference for each tag
  // A `positionDelta` of 1 returns the wheel that replaces the current one next.
  Gacha GetGachaByTag(std::string_view tag, int32_t positionDelta = 0) const;
  std::string GetGachaTagByGachaId(std::string_view id) const;
  std::string GetDefaultTag() const;
  Look GetGachaImplByTag(std::string_view tag) const;
  std::vector<Look> GetGachaImpls() const;  // of the wheels that have a button now

  // Requests the configuration; after a failure the callback gets an empty list.
  void RefreshGacha(Engine::Callback<void(const std::vector<std::shared_ptr<PlayerItem>>&)> callback) const;

 private:
  struct WeightedReference {
    Reference Element;
    int16_t GroupWeight = 0;
  };
  std::vector<WeightedReference> WeightedReferences() const;
  Look LookOf(const Reference& reference) const;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<AssetFacade> _assetFacade;
};

}  // namespace Quib
