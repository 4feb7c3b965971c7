#include "source/Features/Rewards/RewardPopupFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::UIManager;

static const InitializeInventoryFacade::Entry<RewardPopupFacade> _entry(17);

RewardPopupFacade::RewardPopupFacade(Engine::Ref<CharacterFacade> characterFacade,
                                     Engine::Ref<GameItemFacade> gameItemFacade,
                                     Engine::Ref<LocalizationService> localizationService)
    : _characterFacade(std::move(characterFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _localizationService(std::move(localizationService)),
      _queue(Engine::MakeOwned<RewardQueue>()) {}

// ---- Data of the rewards for the player

RewardPopupFacade::Pieces RewardPopupFacade::MakePieces(const std::string& characterId, int32_t amount, bool predicted,
                                                        const PiecesByCharacter* counts) const {
  const auto character = _characterFacade->GetCharacterByGameItemId(characterId);
  if (!character) return nullptr;
  auto pieces = std::make_shared<StorePurchasedCharacterData>(character->GameItem, amount);
  pieces->CharacterName = GetLocalizedCharacterName(character->GameItem->Name());
  pieces->Rarity = int32_t(character->GameItem->Rarity());
  pieces->PiecesOwned = character->Pieces();
  pieces->PiecesRequired = character->PiecesNeeded();
  pieces->PiecesRequiredMessage = pieces->PiecesRequired < 0 ? _localizationService->Localize("char_screen_rank_max")
                                                             : std::to_string(pieces->PiecesRequired);
  if (character->CanUnlock()) {
    pieces->UnlockOrActivateMessage = _localizationService->Localize("store_reward_character_unlock");
  } else if (character->CanUpgradeQuality()) {
    pieces->UnlockOrActivateMessage = _localizationService->Localize("store_reward_character_rank_up");
  }
  if (predicted) {
    pieces->StartCount = pieces->PiecesOwned;
    pieces->EndCount = pieces->PiecesOwned + amount;
  }
  if (counts && counts->contains(characterId)) {
    const CharacterPiecesCounts& count = counts->at(characterId);
    pieces->StartCount = count.StartCountPieces;
    pieces->EndCount = count.EndCountPieces;
  }
  return pieces;
}

void RewardPopupFacade::AddIntoPurchasedList(const std::shared_ptr<GIItemDropEntity>& drop,
                                             Group::CharacterList& characters, Group::MaterialList& materials,
                                             Group::MaterialList& duplicatedPromotions, bool predicted,
                                             const PiecesByCharacter* counts) const {
  const auto item = _gameItemFacade->GetModelById(drop->ItemId);
  if (std::dynamic_pointer_cast<DuplicatedPromotionDrop>(drop)) {
    duplicatedPromotions.push_back(
        std::make_shared<StorePurchasedMaterialData>(item, drop->Amount, drop->IgnoreQuantityCap));
  } else if (const auto piece = std::dynamic_pointer_cast<GICharacterPiece>(item)) {
    if (auto pieces = MakePieces(piece->CharacterId(), drop->Amount, predicted, counts)) {
      characters.push_back(std::move(pieces));
    }
  } else if (const auto promotion = std::dynamic_pointer_cast<GICharacterPromotion>(item)) {
    characters.push_back(std::make_shared<StorePurchasedCharacterPromotionData>(
        _gameItemFacade->GetGameItemById<GICharacter>(promotion->CharacterId()), drop->Amount,
        _characterFacade->IsCharacterUnlocked(promotion->CharacterId())));
  } else {  // a whole character counts as an item, too
    materials.push_back(std::make_shared<StorePurchasedMaterialData>(
        item, drop->Amount, drop->IgnoreQuantityCap, std::dynamic_pointer_cast<PlayerItemDropAsync>(drop)));
  }
}

std::shared_ptr<RewardPopupFacade::Group> RewardPopupFacade::MakeGroup(const std::string& title, const Drops& rewards,
                                                                       const Origin& origin) const {
  Group::CharacterList characters;
  Group::MaterialList materials, duplicatedPromotions;
  for (const auto& drop : rewards) {
    AddIntoPurchasedList(drop, characters, materials, duplicatedPromotions, origin.IsPredicted, origin.PiecesCount);
  }
  return std::make_shared<Group>(title, origin.HasSpecialReveal, std::move(characters), std::move(materials),
                                 origin.RewardId, origin.RewardHashReference, "", std::move(duplicatedPromotions));
}

// ---- Showing rewards

template <class T>
static void Show(const T& rewards) {
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP,
                                    RewardSystemHelper::ConvertFromObject(Engine::Any(rewards)));
}

void RewardPopupFacade::ShowRewardsPopup(const std::shared_ptr<Group>& rewards) { Show(rewards); }
void RewardPopupFacade::ShowRewardsPopup(const std::string& title, const Drops& rewards,
                                         const std::string& rewardHashReference) {
  Show(MakeGroup(title, rewards, {.RewardHashReference = rewardHashReference}));
}
void RewardPopupFacade::ShowRewardsPopup(const std::string& title, const Drops& rewards, const std::string& rewardId,
                                         const std::string& rewardHashReference, Engine::Callback<void()> goOn,
                                         bool predicted) {
  const Origin origin{.RewardId = rewardId, .RewardHashReference = rewardHashReference, .IsPredicted = predicted};
  Show(StorePurchasedItemGroupDataAndCallback{MakeGroup(title, rewards, origin), std::move(goOn)});
}

void RewardPopupFacade::ShowBattlePassRewardsPopup(const Drops& rewards) {
  Show(MakeGroup(_localizationService->Localize("battlepass_popup_reward_title"), rewards, {}));
}
void RewardPopupFacade::ShowInboxRewardsPopup(const std::string& title, const Drops& rewards,
                                              const std::string& inboxItemId) {
  Show(MakeGroup(title, rewards, {.RewardId = inboxItemId}));
}
void RewardPopupFacade::ShowEnduranceTowerStashRewards(const Drops& rewards, Engine::Callback<void()> seen) {
  const auto data =
      RewardSystemHelper::ConvertFromStorePurchaseData(*MakeGroup("", rewards, {.HasSpecialReveal = true}));
  data->ScreenTitle = _localizationService->Localize("endurance_tower_stash_rewards_header");
  data->RewardsProcessed = std::move(seen);
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP, data);
}

bool RewardPopupFacade::IsExplained(GameItemType type) {
  using enum GameItemType;
  static constexpr GameItemType explained[] = {
      Material, AccountExperience, Character, CharacterPiece,   Crate,     Token,
      Currency, PlayerTitle,       Potion,    LeaderboardPoint, GameEnergy};
  return std::ranges::find(explained, type) != std::end(explained);
}

void RewardPopupFacade::ShowInfoRewardPopup(const std::string& itemId) {
  const auto item = _gameItemFacade->GetModelById(itemId);
  if (!item || !IsExplained(item->Type())) return;
  InfoRewardPopupData data;
  data.GameItem = item;
  data.OnDisposeDelegate = Engine::Bind<&RewardPopupFacade::CloseRewardsPopup>(this);
  UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_SUMMARY, data);
}
void RewardPopupFacade::CloseRewardsPopup() {
  UIManager::Instance().DisableLayer(UILayerConstants::INFO_REWARDS_SUMMARY_LAYER);
}

}  // namespace Quib
