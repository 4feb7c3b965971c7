// Spins of the wheels. Each is paid at once, and its prizes wait until they are shown.

#include <unordered_map>

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/advertisements.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/GachaRotationSystem.h"
#include "source/Features/Gacha/GachaSetupLoader.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Gacha/IGacha.h"
#include "source/Features/Gacha/WedgeDropFeedbackConfig.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

// ---- Spinning

bool GachaFacade::CanSpin(const Recipe& recipe) const {
  const bool hasPrice = recipe && (recipe->Ingredients().empty() || GetCostResourceForRecipe(*recipe));
  return hasPrice && !GachaLocked() && !_isWaitingForDrop && !_rotation->WaitingServerResponse();
}

bool GachaFacade::OpenGacha(const MultiSpinButton& button) {
  const Recipe recipe = GetRecipeForMultispinButton(button);
  // After a wheel was replaced, the screen shows the previous one and its price until the server has responded.
  if (!_currentGacha || !recipe || !CanChangeGachaSelection()) return false;
  if (!_gachaService->OpenGacha(_currentGacha->Id(), button.RecipeId, button.ButtonId)) return false;
  _inventoryFacade->ConsumeTicket(*recipe);
  BeginSpin(button, _currentGacha, recipe);
  return true;
}

void GachaFacade::BeginSpin(const MultiSpinButton& button, Gacha gacha, Recipe recipe) {
  _spunGacha = std::move(gacha);
  _lastRecipe = std::move(recipe);
  _lastAmountOfSpins = button.AmountOfSpins;
  _isWaitingForDrop = true;
  MessageRouter::RaiseMessage(GachaSpinMessage());
}

// ---- Paid with a video

static void CheckPendingAds() {
  AdvertisementManager::ScheduleCheckForPendingAdDeliveries(
      [] { MessageRouter::RaiseMessage(UpdateSpinButtonDataMessage()); });
}

bool GachaFacade::OpenAdsGacha(const std::map<std::string, std::string>& adParameters, const MultiSpinButton& button) {
  if (!button.IsAdButton || _isWaitingForDrop) return false;  // the responses to two spins couldn't be told apart
  const auto ads = The<AdvertisementFacade>();
  auto claimed = [this](const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>& claim) {
    const int32_t pending = AdvertisementManager::PendingAdDeliveries(EAdPlacement::Gacha);
    if (pending == 1) CheckPendingAds();
    if (pending > 0) AdvertisementManager::DecreasePendingAdsDelivery(EAdPlacement::Gacha);
    const auto response = claim.ServiceResponse();
    _gachaService->GachaResponseCallback(response ? *response->GachaResponse : Client::TOpenMultiGachaRecipeResponse());
  };
  ads->GetVideoReward(adParameters, Engine::Bind(this, std::move(claimed)),
                      Engine::Bind<&GachaFacade::HandleAdFailure>(this));
  // Uses the wheel that the ad was for: during the video the player may have selected another one, or it was replaced.
  BeginSpin(button, _gameItemFacade->GetGameItemById<GIGacha>(adParameters.at("gachaId")), nullptr);
  return true;
}

void GachaFacade::HandleAdFailure(const std::vector<std::shared_ptr<GIItemDropEntity>>& given) {
  CheckPendingAds();
  _gachaService->RaiseGachaFailureMessage();
  AdvertisementManager::ShowClaimFailAdsPopup(given);
}

// ---- The prizes

void GachaFacade::ApplyResults(const GachaResultsMessage& message) {
  _latestResult = std::make_shared<GachaResultsMessage>(message);
  _isWaitingForDrop = false;
  if (!message.Success) {
    if (const Recipe recipe = std::exchange(_lastRecipe, nullptr)) _inventoryFacade->UndoConsumeTicket(*recipe);
    return MessageRouter::RaiseMessage(message);
  }
  const std::string problem = ApplyDrops(message);
  if (problem.empty()) return MessageRouter::RaiseMessage(message);
  Engine::Log::Error(problem);
  MessageRouter::RaiseMessage(GachaResultsMessage::CreateFailureMessage());
  UIManagerUtils::MessageBox({.Title = "gacha_error_popup_title", .Message = "gacha_error_popup_desc_tickets_lost"});
}

// Returns an error message if the prizes aren't valid, otherwise an empty string.
std::string GachaFacade::ApplyDrops(const GachaResultsMessage& message) {
  _pendingDrops.clear();
  if (message.GachaDrops.empty()) return "A wheel has given no prize.";
  if (int32_t(message.GachaDrops.size()) != _lastAmountOfSpins) return "A wheel has spun a wrong number of times.";
  const std::vector<GachaWedge> wedges = _spunGacha ? _spunGacha->GachaWedges() : std::vector<GachaWedge>();
  std::unordered_map<std::string, int32_t> amounts;  // including the prizes before this one
  for (const Drop& drop : message.GachaDrops) {
    const auto item = _gameItemFacade->GetModelById(drop->ItemId);
    if (drop->Index < 0 || size_t(drop->Index) >= wedges.size()) return "A wheel has stopped at a wedge that it lacks.";
    // The catalogue has no gadgets until the player has unlocked them.
    const bool isGadget = !drop->PlayerItemDropsAsyncList.empty();
    if (!item && !isGadget) return "A wheel has brought " + drop->ItemId + ", which the catalogue doesn't know.";
    int32_t& amount = amounts.try_emplace(drop->ItemId, _inventoryFacade->GetItemQuantity(drop->ItemId)).first->second;
    drop->FeedbackBaseAmount = amount;
    amount += drop->Amount;
    drop->ItemType = item ? item->Type() : GameItemType::GadgetDrop;
    drop->ItemName = item ? item->Name() : "";
    const GachaWedge& wedge = wedges[size_t(drop->Index)];
    const auto picture = item ? nullptr : _gameItemFacade->GetGameItemById<GIAsset>(wedge.AssetsMap[EAssetType::Icon]);
    drop->PicturePath = picture ? picture->EnginePath() : "";
    drop->IsJackpot = wedge.Type == EGachaWedgeType::Jackpot;
    _pendingDrops.push_back(drop);
  }
  return "";
}

void GachaFacade::RemoveNextPendingDropFeedback() {
  if (!_pendingDrops.empty()) _pendingDrops.pop_front();
}

Engine::Ref<WedgeDropFeedbackConfig> GachaFacade::GetDropFeedbackConfig(const GachaDrop& drop) const {
  for (auto* config : Engine::Resources::LoadAll<WedgeDropFeedbackConfig>(
           drop.IsJackpot ? "data/Gachas/Wedges/DropFeedbackConfigs/Jackpot/"
                          : "data/Gachas/Wedges/DropFeedbackConfigs/Common/")) {
    if (config->Type == drop.ItemType) return config;
  }
  return nullptr;
}

void GachaFacade::ShowDropSummary() { Morvent::UIManager::Instance().ChangeState(GachaStates::GACHA_DROP_SUMMARY); }

}  // namespace Quib
