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

// Which wheels the player is offered, and how each looks. Each stands under a tag, at which several may take turns. His
// inventory is read each time, so a newer configuration counts at once.
class GachaSetupLoader : public Engine::Object {
 public:
  using Gacha = std::shared_ptr<GIGacha>;
  using Reference = std::shared_ptr<PrioritizedModelReference>;  // what the server has told for a tag
  using Look = std::shared_ptr<GachaImpl>;

  GachaSetupLoader(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<AssetFacade> assetFacade);

  // ---- Null, "": there is none

  Reference GetGachaReferenceByTag(std::string_view tag) const;
  std::vector<Reference> GetGachaReferences() const;                           // a reference for each tag
  Gacha GetGachaByTag(std::string_view tag, int32_t positionDelta = 0) const;  // 1: the one that comes next
  std::string GetGachaTagByGachaId(std::string_view id) const;
  std::string GetDefaultTag() const;
  Look GetGachaImplByTag(std::string_view tag) const;
  std::vector<Look> GetGachaImpls() const;  // of the wheels that the player may choose

  // Has the server tell the configuration anew; after a failure the callback gets nothing.
  void RefreshGacha(Engine::Callback<void(const std::vector<std::shared_ptr<PlayerItem>>&)> callback) const;

 private:
  struct Place {
    Reference Element;
    int16_t GroupWeight = 0;
  };
  std::vector<Place> Places() const;
  Look LookOf(const Reference& reference) const;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<AssetFacade> _assetFacade;
};

}  // namespace Quib
