/*
 * Reads the promotion multipliers from a text in the skills bundle, once, when the provider is
 * made.
 */
#include "source/Game/BattleData/PromotionDataProvider.h"

#include "engine/core/Json.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/BattleData/BattleDataAssets.h"

namespace Quib {

PromotionDataProvider::PromotionDataProvider() {
  const auto file = BattleDataAssets::LoadFromSkills<Engine::TextAsset>(File);
  if (!file) {
    QuibDebug::LogError(
        "Could not load promotion file! The file doesn't exist on skills bundle! fileName='_promotion.bytes'");
    // The list stays empty, so callers must check its size before they use a level as an index.
    return;
  }
  // The file is a JSON list of strings, which CustomFloatArray parses itself.
  _promotionMultipliers = Battle::CustomFloatArray::ParseArray(
      Engine::FromAny<std::vector<std::string>>(Engine::Json::Parse(file->Text())));
}

}  // namespace Quib
