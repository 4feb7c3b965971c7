// The prize wheels. Spins stop at the wedges one after the other.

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

void TellWheels(Visit& visit, TListPlayerModelsResponse& told) {
  static constexpr int64_t turn = 3'600'000;
  for (auto& offer : told.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList) {
    for (auto& group : offer.GachaReferenceGroupList) {
      for (auto& place : group.PrioritizedModelReferences) {
        const auto count = int64_t(place.ModelReferenceIdentifier.size());
        if (count < 2) continue;
        place.CurrentPosition = int8_t(visit.Time / turn % count);
        place.NextRotationTime = (visit.Time / turn + 1) * turn;
      }
    }
  }
}

// Returns the number of spins for the recipe, if the wheel has that button. A wheel without buttons allows a single
// spin.
static int32_t SpinsFor(const TGacha& wheel, const TOpenGachaRecipeRequest& asked, bool isPaidByVideo) {
  if (wheel.Buttons.empty() && !isPaidByVideo) return 1;
  for (const TMultiSpinButton& button : wheel.Buttons) {
    const bool isThat = button.ButtonIndex == asked.ButtonId && button.Recipe == asked.RecipeId;
    if (isThat && button.IsAdButton == isPaidByVideo) return button.AmountOfSpins;
  }
  Visit::Refuse(ERROR_RECIPE_INVALID_PARAMETERS, asked.RecipeId);
}

static const TGacha& Wheel(Visit& visit, const std::string& id) {
  const std::vector<TGacha>& wheels = visit.World.Of<Catalogue>().Models.GachaListResponse->GachaList;
  const auto wheel = std::ranges::find_if(wheels, [&](const TGacha& one) { return one.Id == id; });
  if (wheel == wheels.end()) Visit::Refuse(ERROR_RECIPE_NOT_APPLICABLE, id);
  return *wheel;
}

static void GivePrize(Visit& visit, const std::string& itemId, TOpenGachaRecipeResponse& spin) {
  static constexpr int32_t amount = 3;
  for (int32_t i = 0; i < amount; ++i) {  // each drop is a different gadget
    const TPlayerGadget* gadget = GiveGadget(visit, itemId);
    if (!gadget) break;
    spin.RequestItemDrops.emplace_back().PlayerGadget = *gadget;
  }
  if (!spin.RequestItemDrops.empty()) return;
  TItemDrop& drop = spin.ItemDrops.emplace_back();
  drop.ItemId = itemId;
  drop.Amount = amount;
  spin.RequestItemDrops.emplace_back().ItemDrop = drop;
  Drop(visit, itemId, amount);
}

static void Turn(Visit& visit, const TGacha& wheel, int32_t count, TOpenMultiGachaRecipeResponse& told) {
  struct Spins {
    size_t Count = 0;
  };
  for (int32_t i = 0; i < count; ++i) {
    TOpenGachaRecipeResponse& spin = told.GachasOpen.emplace_back();
    spin.WedgeIndex = int8_t(visit.Player().Of<Spins>().Count++ % wheel.GachaWedges.size());
    GivePrize(visit, wheel.GachaWedges[size_t(spin.WedgeIndex)].Label, spin);
  }
  Count(visit, Feat::SpinWheel, count);
}

static void Spin(const TOpenGachaRecipeRequest& asked, TOpenMultiGachaRecipeResponse& told, Visit& visit) {
  const TGacha& wheel = Wheel(visit, asked.GachaId);
  const int32_t count = SpinsFor(wheel, asked, false);
  const auto& recipes = visit.World.Of<Catalogue>().Models.OpenGachaRecipeListResponse->OpenGachaRecipeList;
  Pay(visit, RecipeFor(recipes, asked.RecipeId, wheel.Id).Ingredients);
  Turn(visit, wheel, count, told);
}
static const Answer _spin("/recipe/processOpenMultiGachaRecipe", &Spin);

void SpinForVideo(Visit& visit, const TOpenGachaRecipeRequest& asked, TOpenMultiGachaRecipeResponse& told) {
  const TGacha& wheel = Wheel(visit, asked.GachaId);
  Turn(visit, wheel, SpinsFor(wheel, asked, true), told);
}

}  // namespace Quib::Samples
