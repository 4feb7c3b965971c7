#include "source/Features/Characters/Stage/CharacterStage.h"

#include "source/Common/Util/WaitForMessage.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(CharacterStage, ViewModel, IsPlaying);

// An upgrade continues after this time, even if the animation's end is missing.
static constexpr float _longestClip = 5;

void CharacterStage::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&CharacterStage::HandleItems, &CharacterStage::HandleSelection>(this);
  The<StatBoostFacade>()->OnConfigUpdated.Add(Engine::Bind(this, [this] { _isOutdated = true; }));
}

// ---- Which character

static std::shared_ptr<CharacterDataInfo> Find(const Engine::Any& data) {
  if (const auto character = data.TryShare<CharacterDataInfo>()) return character;
  const auto characters = The<CharacterFacade>();
  if (const auto item = data.TryShare<PlayerItem>()) return characters->GetCharacterByGameItemId(item->ItemId);
  const auto* name = data.As<std::string>();
  if (!name) return nullptr;
  const auto byId = characters->GetCharacterByGameItemId(*name);
  return byId ? byId : characters->GetCharacterByName(*name);
}

void CharacterStage::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto collection = The<CollectionFacade>();
  const auto character = Find(data);
  if (character && character != collection->GetSelectedCharacterInfo()) {
    collection->SetSelectedCharacter(character->GameItemId());
  }
  if (collection->GetSelectedCharacterInfo()) return;
  const auto own = The<CharacterFacade>()->GetUnlockedCharactersList();  // a link may name no character
  if (!own.empty()) collection->SetSelectedCharacter(own.front()->GameItemId());
}

void CharacterStage::OnShow() {
  _topBar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gold, ECurrencyType::Gem});
  HandleSelection({});  // the parts below need it when they show
  ViewModel::OnShow();
}
void CharacterStage::OnHide() {
  ViewModel::OnHide();
  StopAllRoutines();
  _topBar = nullptr;
}

void CharacterStage::HandleSelection(const CollectionSelectedCharacterChanged&) {
  StopAllRoutines();
  _held.reset();  // the upgrade belongs to another character
  _character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  Refresh();
}

// ---- The character's progress

void CharacterStage::HandleLateFrame() {
  if (_isOutdated) Refresh();
}

void CharacterStage::Refresh() {
  if (!_held.expired()) return;
  _isOutdated = false;
  IsPlaying = false;
  _shown = {};
  if (_character) {
    _shown = {_character->Level(), _character->Quality(), _character->Evolution(), _character->ActivePromotionLevel(),
              _character->PromotionOwned()};
  }
  OnChanged.Raise();
}

SharedGuard CharacterStage::Hold() {
  SharedGuard held = _held.lock();
  if (!held) {
    _held = held = std::make_shared<Engine::Finally>(Engine::Bind<&CharacterStage::Refresh>(this));
    IsPlaying = true;
  }
  return held;
}

// ---- Upgrades

void CharacterStage::LevelUp(const Potions& potions, Engine::Callback<void(bool isDone)> done) {
  const auto owned = _character ? _character->PlayerItem() : nullptr;
  if (!owned || IsPlaying) return;
  int32_t experience = owned->CurrentLevelExperience, rest = 0;
  for (const auto& potion : potions) experience += potion->ExperiencePoints();
  const int32_t before = _character->Level();
  const int32_t after = _character->GetLevelFromExperienceAndStartingLevel(experience, before, rest);
  auto handleResult = [this, character = _character, before, after, done = std::move(done),
                       held = Hold()](bool isDone) {
    const bool isSeen = IsShown() && character == _character;
    if (isDone && isSeen && after > before) StartRoutine(PlayLevelUp(held, before, after));
    if (done) done(isDone);
  };
  _character->UseXpPotions(potions, Engine::Bind(this, std::move(handleResult)));
}

Engine::Routine CharacterStage::PlayLevelUp(SharedGuard, int32_t before, int32_t after) {
  const WaitForMessage<CharacterLevelUpAnimationEnded> clip(_longestClip);
  MessageRouter::RaiseMessage(CharacterLevelUpMessage{_character, before, after});
  co_await clip;
}

void CharacterStage::RankUp() {
  if (_character && !IsPlaying) StartRoutine(PlayRankUp());
}
Engine::Routine CharacterStage::PlayRankUp() {
  const auto held = Hold();
  if (!_character->UpgradeQuality()) co_return;
  const WaitForMessage<StarRankUpAnimationEndedMessage> clips(_longestClip);
  MessageRouter::RaiseMessage(CharacterRankUpMessage{std::make_shared<const RankUpAnimationInfo>(
      _shown.Quality, _shown.Quality + 1, *_character, *The<CharacterFacade>())});
  co_await clips;
  co_await Engine::Until([this] { return !The<TuneUpsFacade>()->IsUpgrading(_character->GameItemId()); });
}

void CharacterStage::Promote() {
  if (_character && _character->CanPromoteCharacter() && !IsPlaying) StartRoutine(PlayPromotion());
}
Engine::Routine CharacterStage::PlayPromotion() {
  const auto held = Hold();
  const CharacterPromotionActivationMessage message{_character->ActivePromotionLevel() + 1,
                                                    _character->AvailableBuffPromotionLevel()};
  The<CharacterPromotionFacade>()->ActivatePromotion(_character);
  const WaitForMessage<CharacterPromotionAnimationEndedMessage> clips(_longestClip);
  MessageRouter::RaiseMessage(message);
  co_await clips;
}

}  // namespace Quib
