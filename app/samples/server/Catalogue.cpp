// The content of the game: models, campaigns, features, energies.

#include "app/samples/server/Catalogue.h"

#include <filesystem>
#include <set>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Endpoint.h"
#include "app/samples/server/Inventory.h"
#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "protocol/content_versions.h"
#include "protocol/energies.h"
#include "protocol/feature_switches.h"
#include "protocol/player_characters.h"
#include "protocol/values.h"

namespace Quib::Samples {

using namespace Client;

// ---- Models

// Returns the combat tags that begin with `start`, for example a character's groups.
static std::vector<std::string> TagsWith(std::string_view start, const Engine::Any& tags) {
  std::vector<std::string> found;
  for (const Engine::Any& tag : tags.Get<Engine::ValueList>()) {
    if (tag.ToText().starts_with(start)) found.push_back(tag.ToText());
  }
  return found;
}

// Recipes without a character apply to all characters.
template <class Recipes>
static void Offer(const std::vector<std::string>& characters, Recipes& recipes) {
  for (auto& recipe : recipes) {
    if (recipe.ApplicableTo.empty()) recipe.ApplicableTo = characters;
  }
}

// Adds each fighter of the sample battles, with the pieces that unlock the character.
static void AddCharacters(TListModelsResponse& models) {
  std::set<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator("Assets/Samples/battle")) {
    const std::string name = file.path().stem();
    if (name.starts_with("stats_")) names.insert(name.substr(6));
  }
  for (const std::string& name : names) {
    const Engine::Any stats =
        Engine::Json::Parse(Engine::Files::ReadText("Assets/Samples/battle/stats_" + name + ".json"));
    TCharacter character;
    character.Id = stats["CharacterId"].ToText();
    character.Name = name;
    character.ExperienceReference = "level_curve_character";
    character.RelatedRegionList = TagsWith("region_", stats["CombatTags"]);
    character.RelatedFamilyList = TagsWith("group_", stats["CombatTags"]);
    // The region's own group is only used to choose an icon.
    std::erase(character.RelatedFamilyList, "group_" + character.RelatedRegionList.at(0));
    character.RelatedArchetypeList = TagsWith("tag_archetype_", stats["CombatTags"]);
    character.Rarity = TEItemRarityQualifier(models.CharacterListResponse->CharacterList.size() % 4);
    character.EvolutionSkinsMap[1] = name;
    character.SourceableTimestamp = 1;  // a time in the past: the character may go on missions
    TCharacterPiece piece;
    piece.Id = "piece_" + character.Id;
    piece.Name = piece.Id;
    piece.CharacterId = character.Id;
    models.CharacterPieceListResponse->CharacterPieceList.push_back(std::move(piece));
    models.CharacterListResponse->CharacterList.push_back(std::move(character));
  }
  std::vector<std::string> ids;
  for (const TCharacter& character : models.CharacterListResponse->CharacterList) ids.push_back(character.Id);
  Offer(ids, models.UnlockCharacterRecipeListResponse->UnlockCharacterRecipeList);
  Offer(ids, models.UpgradeCharacterLevelRecipeListResponse->UpgradeCharacterLevelRecipeList);
  Offer(ids, models.UpgradeCharacterQualityRecipeListResponse->UpgradeCharacterQualityRecipeList);
  Offer(ids, models.UpgradeCharacterEvolutionRecipeListResponse->UpgradeCharacterEvolutionRecipeList);
}

Catalogue::Catalogue() : Models(Authored<TListModelsResponse>("catalogue")) {
  AddCharacters(Models);
  Publish();
}

// Gives the catalogue a new version. No two servers share a version: after a restart of the server, a running game
// learns from its next call that its data is outdated, and reloads everything.
void Catalogue::Publish() {
  Models.DataModelVersion = "12;" + std::to_string(_birth) + ";" + std::to_string(++_published);
}

void CheckVersion(World& world, const std::string& version) {
  if (version.empty() || version == world.Of<Catalogue>().Version()) return;
  ServerCall::Refuse(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
}

static void GetVersion(TString& response, ServerCall& call) { response.Value = call.World.Of<Catalogue>().Version(); }
static const Endpoint _version("/model/getBackendModelVersion", &GetVersion);

static void GetModels(TListModelsResponse& response, ServerCall& call) { response = call.World.Of<Catalogue>().Models; }
static const Endpoint _models("/model/listModels", &GetModels);
static const Endpoint _modelsOfVersion("/model/listModels/", &GetModels);

// ---- Campaigns

static void GetSegment(TGetSegmentationVersionResponse& response) { response.Version = "everybody"; }
static const Endpoint _segment("/playerSegmentation/getCampaignSegmentationVersionV2", &GetSegment);

static void GetCampaigns(TListFixedCampaignModelsResponse& response, ServerCall& call) {
  response = call.World.Of<Campaigns>().Models;
}
static const Endpoint _campaigns("/model/listFixedCampaignModels", &GetCampaigns);
static const Endpoint _campaignsOfVersion("/model/listFixedCampaignModelsV2/", &GetCampaigns);

// ---- Features, energies

static void GetFeatures(TListPlayerFeaturesResponse& response, ServerCall& call) {
  std::set<std::string> locked = call.World.Of<LockedFeatures>();
  const auto& lockedForPlayer = call.Player().Of<LockedFeatures>();  // until the player has reached the necessary level
  const auto& characters = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const bool hasEvolved = std::ranges::any_of(characters, [](const auto& one) { return one.Evolution > 1; });
  if (!hasEvolved) locked.insert(AdvancedTuneUps);
  const auto add = [&](auto part, const std::string& id, int16_t level = 0) {
    TGameFeature feature;
    (feature.*part)->Id = (feature.*part)->Name = id;
    if constexpr (requires { (feature.*part)->RequiredPlayerLevel; }) (feature.*part)->RequiredPlayerLevel = level;
    const bool isTooEarly = lockedForPlayer.contains(id) && call.Player().Level < std::max<int32_t>(level, 2);
    response.FeatureMap.Append(feature, !isTooEarly && !locked.contains(id));
  };
  add(&TGameFeature::AdvancedTuneUpsFeature, AdvancedTuneUps);
  add(&TGameFeature::AllianceFeature, "alliances");
  add(&TGameFeature::AllianceWarsFeature, "alliance_wars");
  add(&TGameFeature::ArenaFeature, "arena");
  add(&TGameFeature::BankFeature, "banks");
  add(&TGameFeature::CompetitivePlayFeature, "raids");
  add(&TGameFeature::CoreCampaignFeature, "campaigns");
  add(&TGameFeature::GadgetsFeature, "gadgets", 5);
  add(&TGameFeature::GiftGrabFeature, "gift_grab");
  add(&TGameFeature::IdleMissionFeature, "missions");
  add(&TGameFeature::LeaderboardFeature, "leaderboards");
  add(&TGameFeature::PromotionFeature, "promotions");
  add(&TGameFeature::SoloCrateFeature, "star_crates");
  add(&TGameFeature::StatBoostFeature, "stat_boosts");
  add(&TGameFeature::StatBoostFeatureV2, "stat_boosts_2");
  add(&TGameFeature::TeamsFeature, "teams");
  add(&TGameFeature::ZaphAllianceFeature, "zaph_alliances");
  add(&TGameFeature::ZaphBattleFeature, "zaph_battles");
}
static const Endpoint _features("/feature/list", &GetFeatures);

static const Endpoint _energies("/energy/listGame", TListGameEnergyResponse::Own, "energies");

}  // namespace Quib::Samples
