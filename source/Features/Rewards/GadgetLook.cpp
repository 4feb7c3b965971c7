#include "source/Features/Rewards/GadgetLook.h"

#include "engine/render/Texture.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Gadgets/GadgetItemContextHelper.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

GadgetLook::~GadgetLook() { Clear(); }

void GadgetLook::Clear() {
  _newest.Forget();
  SetIconPath = "";
  RarityFrame = PrimaryStatIcon = nullptr;
  Gadget = nullptr;
  AssetHandleHelper::Clear(_frames);
  AssetHandleHelper::Clear(_stats);
}

void GadgetLook::Load(const GIGadgetDrop& kind, Engine::Callback<void()> changed) {
  Gadget = nullptr;
  LoadPictures(kind.RarityId(), kind.SetId(), std::move(changed));
}

void GadgetLook::Load(PlayerItemDropAsync& gadget, Engine::Callback<void()> changed) {
  gadget.GetPlayerItemAsync(_newest.MakeCallback([this, changed](const std::shared_ptr<PlayerItem>& item) {
    Gadget = std::dynamic_pointer_cast<PlayerItemGadget>(item);
    if (Gadget) LoadPictures(Gadget->GadgetRarityId, Gadget->GadgetSetId, changed);
  }));
}

void GadgetLook::Load(const std::shared_ptr<PlayerItemGadget>& gadget, Engine::Callback<void()> changed) {
  Gadget = gadget;
  LoadPictures(gadget->GadgetRarityId, gadget->GadgetSetId, std::move(changed));
}

void GadgetLook::LoadPictures(const std::string& rarityId, const std::string& setId, Engine::Callback<void()> changed) {
  const auto set = The<GameItemFacade>()->GetGameItemById<GIGadgetSet>(setId);
  SetIconPath = set ? set->GetGadgetSetIconPath(*The<GameItemFacade>()) : "";
  changed();
  const auto showPictures = [this, rarityId, changed](const Engine::Ref<Engine::Atlas>& frames,
                                                      const Engine::Ref<Engine::Atlas>& stats) {
    const auto catalogue = The<GameItemFacade>();
    const auto rarity = catalogue->GetGameItemById<GIGadgetRarity>(rarityId);
    RarityFrame = rarity ? rarity->GetFrameSprite(*catalogue, frames) : nullptr;
    PrimaryStatIcon = !stats   ? nullptr
                      : Gadget ? Gadget->GetPrimaryStatIconSprite(*stats)
                               : GIGadgetDrop::GetUnknownPrimaryStatIcon(*stats);
    changed();
  };
  GadgetItemContextHelper::LoadAtlasesAsync(_frames, _stats, _newest.MakeCallback(showPictures));
}

}  // namespace Quib
