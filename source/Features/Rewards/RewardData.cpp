#include "source/Features/Rewards/RewardData.h"

#include "engine/render/Texture.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Gadgets/GadgetItemContextHelper.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"

namespace Quib {

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

CharacterPieceRewardData::CharacterPieceRewardData(std::string rewardId, std::string productId,
                                                   const StorePurchasedCharacterData& purchase)
    : BaseRewardData(std::move(rewardId), std::move(productId), purchase.Character, purchase.Amount),
      CharacterPiecesProgress(purchase),
      Rarity(purchase.Rarity) {
  if (purchase.Character) {
    CharacterName = Locator().Resolve<LocalizationService>()->GetLocalizedCharacterName(purchase.Character->Name());
  }
}

PromotionRewardData::PromotionRewardData(std::string rewardId, std::string productId,
                                         const StorePurchasedCharacterPromotionData& purchase)
    : BaseRewardData(std::move(rewardId), std::move(productId), purchase.Character, purchase.Amount),
      Rarity(purchase.Rarity),
      IsUnlocked(purchase.IsUnlocked) {}

// ---- Gadgets

GadgetRewardData::GadgetRewardData(std::string rewardId, std::string productId,
                                   std::shared_ptr<Quib::PlayerItemDropAsync> playerItemDropAsync, int32_t amount)
    : BaseRewardData(std::move(rewardId), std::move(productId), nullptr, amount),
      PlayerItemDropAsync(std::move(playerItemDropAsync)) {}

GadgetRewardData::~GadgetRewardData() {
  AssetHandleHelper::Clear(_frames);
  AssetHandleHelper::Clear(_stats);
}

void GadgetRewardData::LoadGadgetInfoAsync(Engine::Callback<void()> onLoaded) {
  auto takeAtlases = [this, onLoaded](Engine::Ref<Engine::Atlas> frames, Engine::Ref<Engine::Atlas> stats) {
    TakeAtlases(frames, stats);
    onLoaded();
  };
  auto takeItem = [this, takeAtlases](const std::shared_ptr<PlayerItem>& item) {
    PlayerItemGadget = std::dynamic_pointer_cast<Quib::PlayerItemGadget>(item);
    if (PlayerItemGadget) GadgetItemContextHelper::LoadAtlasesAsync(_frames, _stats, Engine::Bind(this, takeAtlases));
  };
  PlayerItemDropAsync->GetPlayerItemAsync(Engine::Bind(this, takeItem));
}

void GadgetRewardData::TakeAtlases(const Engine::Ref<Engine::Atlas>& frames, const Engine::Ref<Engine::Atlas>& stats) {
  auto catalogue = Locator().Resolve<GameItemFacade>();
  GadgetRarity = catalogue->GetGameItemById<GIGadgetRarity>(PlayerItemGadget->GadgetRarityId);
  GadgetSet = catalogue->GetGameItemById<GIGadgetSet>(PlayerItemGadget->GadgetSetId);
  GadgetSetIconPath = GadgetSet ? GadgetSet->GetGadgetSetIconPath(*catalogue) : "";
  RarityFrame = GadgetRarity ? GadgetRarity->GetFrameSprite(*catalogue, frames) : nullptr;
  PrimaryStatIcon = stats ? PlayerItemGadget->GetPrimaryStatIconSprite(*stats) : nullptr;
  GadgetLevel = PlayerItemGadget->Level;
}

// ---- The screen

RewardSystemData::RewardSystemData(std::string screenTitle, Engine::Callback<void()> rewardsProcessed)
    : ScreenTitle(std::move(screenTitle)), RewardsProcessed(std::move(rewardsProcessed)) {
  if (ScreenTitle.empty()) ScreenTitle = Locator().Resolve<LocalizationService>()->Localize("reward_screen_title");
}

void RewardSystemData::Add(std::shared_ptr<BaseRewardData> reward) {
  const bool isOfCharacter =
      dynamic_cast<CharacterPieceRewardData*>(reward.get()) || dynamic_cast<PromotionRewardData*>(reward.get());
  (isOfCharacter ? TazoRewards : CommonRewards).push_back(std::move(reward));
}

}  // namespace Quib
