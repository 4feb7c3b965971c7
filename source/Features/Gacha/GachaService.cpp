#include "source/Features/Gacha/GachaService.h"

#include "engine/core/DateTime.h"
#include "protocol/endpoints/economy.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<IGacha, GachaService> _entry(18);

void GachaService::AfterInitialize() {
  AnalyticsManager::Instance().AddGachaServiceInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
}

bool GachaService::OpenGacha(const std::string& gachaId, const std::string& recipeId, int16_t buttonId) {
  Client::TOpenGachaRecipeRequest request;
  request.GachaId = gachaId;
  request.RecipeId = recipeId;
  request.ButtonId = buttonId;
  const CallRules rules{.Group = EServiceErrorGroup::Gacha,
                        .Priority = RequestQueue::High,
                        .ShouldApplyChanges = false,
                        .AfterLostResponse = CallRules::ReloadThenFail};
  // If the response was lost, the prizes can still be found out, but not where the wheel has stopped: a popup shows
  // them.
  const auto handleFailure = [this](const Client::ErrorResponse& error) {
    RaiseGachaFailureMessage();
    const auto won = The<LostResponses>()->GainsSince(error);
    if (!won.empty()) The<RewardPopupFacade>()->ShowRewardsPopup(Localized("gacha_summary_title"), won, "");
  };
  Call<Client::ProcessOpenMultiGachaRecipe>(
      request, rules,
      Engine::Bind(this,
                   [this](const Client::TypedParsedServiceResponse<Client::TOpenMultiGachaRecipeResponse>& reply) {
                     const auto response = reply.ServiceResponse();
                     GachaResponseCallback(response ? *response : Client::TOpenMultiGachaRecipeResponse());
                     _parent.PassOnChanges(reply);
                   }),
      Engine::Bind(this, handleFailure));
  return true;
}

static std::shared_ptr<GachaDrop> DropOf(const Client::TOpenGachaRecipeResponse& spin) {
  auto drop = std::make_shared<GachaDrop>();
  drop->Index = spin.WedgeIndex;
  GIItemDropEntity::List entities;
  PlayerItemDropAsync::ParseRequestDrops(spin.RequestItemDrops, entities);
  if (entities.empty()) entities = GIItemDropEntity::ConvertListFromTItemDrop(spin.ItemDrops);
  for (const auto& entity : entities) {
    drop->ItemId = entity->ItemId;
    drop->IsSpecialDrop = entity->IsSpecialDrop;
    if (auto gadget = std::dynamic_pointer_cast<PlayerItemDropAsync>(entity)) {
      ++drop->Amount;
      drop->PlayerItemDropsAsyncList.push_back(std::move(gadget));
    } else {
      drop->Amount = entity->Amount;
    }
  }
  return drop;
}

// The listeners count up from the amount that the player had before, so the inventory changes only after them. It
// changes even if a listener fails.
void GachaService::GachaResponseCallback(const Client::TOpenMultiGachaRecipeResponse& response) {
  GachaResultsMessage message;
  for (const auto& spin : response.GachasOpen) message.GachaDrops.push_back(DropOf(spin));
  Engine::FrameClock::Guard("The drops of a wheel could not be shown", [&] { GachaDropListeners.Raise(message); });
}

}  // namespace Quib
