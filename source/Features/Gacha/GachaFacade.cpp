// The wheel that the player has selected, and the price of its spins.

#include "source/Features/Gacha/GachaFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaIconTags.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/GachaRotationSystem.h"
#include "source/Features/Gacha/GachaSetupLoader.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Gacha/IGacha.h"
#include "source/Features/Gacha/WedgeDropFeedbackConfig.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/FindRecipe.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Morvent::MessageRouter;

GachaFacade::GachaFacade()
    : _inventoryFacade(ServiceLookup()),
      _gameItemFacade(ServiceLookup()),
      _storeLinkFacade(ServiceLookup()),
      _gachaService(ServiceLookup()),
      _setups(MakeWired<GachaSetupLoader>()),
      _rotation(Engine::MakeOwned<GachaRotationSystem>(*_setups, ServiceLookup())) {
  _gachaService->GachaDropListeners.Add(Engine::Bind<&GachaFacade::ApplyResults>(this));
  MessageRouter::AddListener<TutorialFinishedMessage>(Engine::Bind<&GachaFacade::HandleTutorial>(this));
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&GachaFacade::HandleItems>(this));
  SelectFirstGacha();
  auto storeIconTags = [this](const Engine::Ref<GachaIconTags>& tags) {
    _iconTags = tags;
    if (tags) OnIconTagConfigUpdated.Raise();
  };
  _iconTagsHandle = AssetBundleResources::LoadAsync<GachaIconTags>(GachaIconTags::Path,
                                                                   Engine::Bind(this, std::move(storeIconTags)), true);
}
GachaFacade::GachaFacade(std::nullptr_t) {}
GachaFacade::~GachaFacade() { AssetHandleHelper::Clear(_iconTagsHandle); }

// ---- The wheels

std::vector<GachaFacade::Gacha> GachaFacade::Gachas() const { return _gameItemFacade->GetGameItemsByType<GIGacha>(); }
GachaFacade::Gacha GachaFacade::GetGachaByTag(const std::string& tag) const { return _setups->GetGachaByTag(tag); }
GachaFacade::Gacha GachaFacade::GetNextGacha(const std::string& tag) const {
  return _setups->GetGachaByTag(tag.empty() ? _currentGachaTag : tag, 1);
}
std::string GachaFacade::GetGachaTagByGachaId(const std::string& gachaId) const {
  return _setups->GetGachaTagByGachaId(gachaId);
}
std::vector<std::shared_ptr<PrioritizedModelReference>> GachaFacade::GetGachaReferences() const {
  return _setups->GetGachaReferences();
}
std::shared_ptr<GachaImpl> GachaFacade::GetGachaImplByTag(const std::string& tag) const {
  return _setups->GetGachaImplByTag(tag);
}
std::string GachaFacade::GetIconPathFromTag(const std::string& tag) const {
  return _iconTags && !tag.empty() ? _iconTags->GetPathFromGachaTag(tag) : "";
}

// ---- The selected wheel

void GachaFacade::SelectGacha(std::string tag) {
  _currentGachaTag = tag;
  _rotation->SetGachaConfigurationItem(_setups->GetGachaReferenceByTag(tag));
  _rotation->RotateGacha();
  _currentGacha = _setups->GetGachaByTag(tag);
  OnGachaChanged.Raise(tag);
  if (_currentGacha && UIManagerUtils::IsAtUIState(GachaStates::GACHA)) {  // other screens have their own backgrounds
    MessageRouter::RaiseMessage(
        RegionSelectedMessage{.Origin = RegionSelectedMessage::EOrigin::Gacha, .RegionId = _currentGacha->RegionId()});
  }
}
void GachaFacade::SelectFirstGacha() {
  const std::string tag = _setups->GetDefaultTag();
  if (!tag.empty()) SelectGacha(tag);
}

void GachaFacade::HandleTutorial(const TutorialFinishedMessage& message) {
  if (message.StepType != ETutorialStepType::Basics) return;
  if (_setups->GetGachaByTag(_currentGachaTag)) {
    SelectGacha(_currentGachaTag);
  } else {
    SelectFirstGacha();
  }
}

// The server may have replaced the wheels: the selected tag has another one, or is gone.
void GachaFacade::HandleItems(const InventoryItemsMessage& message) {
  const auto isOffer = [](const auto& item) { return item->Type == EPlayerItemType::Gacha; };
  if (std::ranges::none_of(message.Items, isOffer)) return;
  const Gacha gacha = _setups->GetGachaByTag(_currentGachaTag);
  if (!gacha) return SelectFirstGacha();
  if (gacha != _currentGacha) SelectGacha(_currentGachaTag);
}

SharedGuard GachaFacade::LockGacha() {
  if (const SharedGuard held = _lock.lock()) return held;
  const Engine::Callback<void()> unlock =
      Engine::Bind(this, [] { MessageRouter::RaiseMessage(GachaLockedMessage{false}); });
  const SharedGuard held(new char, [unlock](char* lock) {
    delete lock;
    unlock();
  });
  _lock = held;
  MessageRouter::RaiseMessage(GachaLockedMessage{true});
  return held;
}
bool GachaFacade::CanChangeGachaSelection() const {
  return !_isWaitingForDrop && !GachaLocked() && !_rotation->WaitingServerResponse();
}

Engine::Event<>& GachaFacade::OnGachaRotated() { return _rotation->OnGachaRotated; }
bool GachaFacade::CurrentGachaHasRotation() const { return _rotation->CurrentGachaHasRotation(); }
int64_t GachaFacade::NextRotationTime() const { return _rotation->NextRotationTime(); }
int64_t GachaFacade::TimeLeftToNextRotation() const { return _rotation->TimeLeftToNextRotation(); }
void GachaFacade::StartGachaRotationTimer() { _rotation->StartGachaRotationTimer(); }
void GachaFacade::StopGachaRotationTimer() { _rotation->StopGachaRotationTimer(); }

// ---- The price of a spin

std::vector<MultiSpinButton> GachaFacade::GetButtons(const GIGacha& gacha) const {
  std::vector<MultiSpinButton> buttons = gacha.ButtonConfigs();
  const auto recipe = buttons.empty() ? FindRecipe<GIRecipeOpenGacha>(*_gameItemFacade, gacha.Id()) : nullptr;
  if (recipe) buttons.emplace_back(int16_t(0), 1, recipe->Id());
  return buttons;
}

GachaFacade::Recipe GachaFacade::GetRecipeWithId(const std::string& recipeId) const {
  Recipe recipe = _gameItemFacade->GetGameItemById<GIRecipeOpenGacha>(recipeId);
  if (!recipe) Engine::Log::Error("The catalogue has no recipe " + recipeId + " for a wheel.");
  return recipe;
}
GachaFacade::Recipe GachaFacade::GetCurrentGachaRecipe() const {
  return _currentGacha ? FindRecipe<GIRecipeOpenGacha>(*_gameItemFacade, _currentGacha->Id()) : nullptr;
}
std::shared_ptr<PlayerItem> GachaFacade::GetTickets(const GIGacha& gacha) const {
  const auto recipe = FindRecipe<GIRecipeOpenGacha>(*_gameItemFacade, gacha.Id());
  for (const RecipeIngredient& price : recipe ? recipe->Ingredients() : std::vector<RecipeIngredient>()) {
    auto item = _inventoryFacade->GetItem(price.ItemId);
    if (item && item->Type == EPlayerItemType::Token) return item;
  }
  return nullptr;
}
std::shared_ptr<GIModel> GachaFacade::GetCostResourceForRecipe(const GIRecipeOpenGacha& recipe) const {
  return recipe.Ingredients().empty() ? nullptr : _gameItemFacade->GetModelById(recipe.Ingredients()[0].ItemId);
}

bool GachaFacade::CheckIfHasCostResource(const GIRecipeOpenGacha& recipe) {
  if (_storeLinkFacade->NeedLinkToStore(recipe)) {
    _storeLinkFacade->LinkToStore(recipe);
    return false;
  }
  if (recipe.Ingredients().empty()) return true;
  const RecipeIngredient& price = recipe.Ingredients()[0];
  if (_inventoryFacade->GetItemQuantity(price.ItemId) >= price.Amount) return true;
  MissingItems::Find(price.ItemId, price.Amount);
  return false;
}

SharedGuard GachaFacade::HoldTopBar() const {
  const auto bar = The<TopBarPreviewFacade>();
  if (!bar) return nullptr;
  TopBarPreviewFacade::Currencies currencies;
  std::vector<TopBarPreviewFacade::DynamicItem> materials;
  const auto add = [](auto& list, const auto& item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
  };
  for (const auto& button : _currentGacha ? GetButtons(*_currentGacha) : std::vector<MultiSpinButton>()) {
    const Recipe recipe = GetRecipeForMultispinButton(button);
    const auto price = recipe ? GetCostResourceForRecipe(*recipe) : nullptr;
    if (!price) continue;
    if (const auto currency = bar->TryGetCurrencyType(price->Id())) {
      add(currencies, *currency);
    } else {
      add(materials, TopBarPreviewFacade::DynamicItem{price->Id(), {}});
    }
  }
  return bar->Hold(std::move(currencies), std::move(materials));
}

}  // namespace Quib
