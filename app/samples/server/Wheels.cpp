// The prize wheels. Each spin stops at the next wedge.

#include "app/samples/server/Wheels.h"

#include <algorithm>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Quests.h"
#include "protocol/envelope.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

void FillWheels(ServerCall& call, TListPlayerModelsResponse& response) {
  static constexpr int64_t turn = 3'600'000;
  for (auto& offer : response.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList) {
    for (auto& group : offer.GachaReferenceGroupList) {
      for (auto& place : group.PrioritizedModelReferences) {
        const auto count = int64_t(place.ModelReferenceIdentifier.size());
        if (count < 2) continue;
        place.CurrentPosition = int8_t(call.Time / turn % count);
        place.NextRotationTime = (call.Time / turn + 1) * turn;
      }
    }
  }
}

// Returns the number of spins for the recipe, if the wheel has that button. A wheel without buttons allows a single
// spin.
static int32_t SpinsFor(const TGacha& wheel, const TOpenGachaRecipeRequest& request, bool isPaidByVideo) {
  if (wheel.Buttons.empty() && !isPaidByVideo) return 1;
  for (const TMultiSpinButton& button : wheel.Buttons) {
    const bool isThat = button.ButtonIndex == request.ButtonId && button.Recipe == request.RecipeId;
    if (isThat && button.IsAdButton == isPaidByVideo) return button.AmountOfSpins;
  }
  ServerCall::Refuse(ERROR_RECIPE_INVALID_PARAMETERS, request.RecipeId);
}

static const TGacha& Wheel(ServerCall& call, const std::string& id) {
  const std::vector<TGacha>& wheels = call.World.Of<Catalogue>().Models.GachaListResponse->GachaList;
  const auto wheel = std::ranges::find_if(wheels, [&](const TGacha& one) { return one.Id == id; });
  if (wheel == wheels.end()) ServerCall::Refuse(ERROR_RECIPE_NOT_APPLICABLE, id);
  return *wheel;
}

static void GivePrize(ServerCall& call, const std::string& itemId, TOpenGachaRecipeResponse& spin) {
  static constexpr int32_t amount = 3;
  for (int32_t i = 0; i < amount; ++i) {  // each drop is a different gadget
    const TPlayerGadget* gadget = GiveGadget(call, itemId);
    if (!gadget) break;
    spin.RequestItemDrops.emplace_back().PlayerGadget = *gadget;
  }
  if (!spin.RequestItemDrops.empty()) return;
  TItemDrop& drop = spin.ItemDrops.emplace_back();
  drop.ItemId = itemId;
  drop.Amount = amount;
  spin.RequestItemDrops.emplace_back().ItemDrop = drop;
  Drop(call, itemId, amount);
}

static void Turn(ServerCall& call, const TGacha& wheel, int32_t count, TOpenMultiGachaRecipeResponse& response) {
  struct Spins {
    size_t Count = 0;
  };
  for (int32_t i = 0; i < count; ++i) {
    TOpenGachaRecipeResponse& spin = response.GachasOpen.emplace_back();
    spin.WedgeIndex = int8_t(call.Player().Of<Spins>().Count++ % wheel.GachaWedges.size());
    GivePrize(call, wheel.GachaWedges[size_t(spin.WedgeIndex)].Label, spin);
  }
  Count(call, GoalAction::SpinWheel, count);
}

static void Spin(const TOpenGachaRecipeRequest& request, TOpenMultiGachaRecipeResponse& response, ServerCall& call) {
  const TGacha& wheel = Wheel(call, request.GachaId);
  const int32_t count = SpinsFor(wheel, request, false);
  const auto& recipes = call.World.Of<Catalogue>().Models.OpenGachaRecipeListResponse->OpenGachaRecipeList;
  Pay(call, RecipeFor(recipes, request.RecipeId, wheel.Id).Ingredients);
  Turn(call, wheel, count, response);
}
static const Endpoint _spin("/recipe/processOpenMultiGachaRecipe", &Spin);

void SpinForVideo(ServerCall& call, const TOpenGachaRecipeRequest& request, TOpenMultiGachaRecipeResponse& response) {
  const TGacha& wheel = Wheel(call, request.GachaId);
  Turn(call, wheel, SpinsFor(wheel, request, true), response);
}

}  // namespace Quib::Samples
