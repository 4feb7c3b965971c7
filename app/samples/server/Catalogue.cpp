// The content of the game: models, campaigns, features, energies.

#include "app/samples/server/Catalogue.h"

#include <filesystem>
#include <set>

#include "app/samples/server/Answer.h"
#include "app/samples/server/Campaigns.h"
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
  Visit::Refuse(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
}

static void TellVersion(TString& told, Visit& visit) { told.Value = visit.World.Of<Catalogue>().Version(); }
static const Answer _version("/model/getBackendModelVersion", &TellVersion);

static void TellModels(TListModelsResponse& told, Visit& visit) { told = visit.World.Of<Catalogue>().Models; }
static const Answer _models("/model/listModels", &TellModels);
static const Answer _modelsOfVersion("/model/listModels/", &TellModels);

// ---- Campaigns

static void TellSegment(TGetSegmentationVersionResponse& told) { told.Version = "everybody"; }
static const Answer _segment("/playerSegmentation/getCampaignSegmentationVersionV2", &TellSegment);

static void TellCampaigns(TListFixedCampaignModelsResponse& told, Visit& visit) {
  told = visit.World.Of<Campaigns>().Models;
}
static const Answer _campaigns("/model/listFixedCampaignModels", &TellCampaigns);
static const Answer _campaignsOfVersion("/model/listFixedCampaignModelsV2/", &TellCampaigns);

// ---- Features, energies

static void TellFeatures(TListPlayerFeaturesResponse& told, Visit& visit) {
  std::set<std::string> locked = visit.World.Of<LockedFeatures>();
  const auto& closedToHim = visit.Player().Of<LockedFeatures>();  // until the player has reached the necessary level
  const auto& characters = visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const bool hasEvolved = std::ranges::any_of(characters, [](const auto& one) { return one.Evolution > 1; });
  if (!hasEvolved) locked.insert(AdvancedTuneUps);
  const auto tell = [&](auto part, const std::string& id, int16_t level = 0) {
    TGameFeature feature;
    (feature.*part)->Id = (feature.*part)->Name = id;
    if constexpr (requires { (feature.*part)->RequiredPlayerLevel; }) (feature.*part)->RequiredPlayerLevel = level;
    const bool isTooEarly = closedToHim.contains(id) && visit.Player().Level < std::max<int32_t>(level, 2);
    told.FeatureMap.Append(feature, !isTooEarly && !locked.contains(id));
  };
  tell(&TGameFeature::AdvancedTuneUpsFeature, AdvancedTuneUps);
  tell(&TGameFeature::AllianceFeature, "alliances");
  tell(&TGameFeature::AllianceWarsFeature, "alliance_wars");
  tell(&TGameFeature::ArenaFeature, "arena");
  tell(&TGameFeature::BankFeature, "banks");
  tell(&TGameFeature::CompetitivePlayFeature, "raids");
  tell(&TGameFeature::CoreCampaignFeature, "campaigns");
  tell(&TGameFeature::GadgetsFeature, "gadgets", 5);
  tell(&TGameFeature::GiftGrabFeature, "gift_grab");
  tell(&TGameFeature::IdleMissionFeature, "missions");
  tell(&TGameFeature::LeaderboardFeature, "leaderboards");
  tell(&TGameFeature::PromotionFeature, "promotions");
  tell(&TGameFeature::SoloCrateFeature, "star_crates");
  tell(&TGameFeature::StatBoostFeature, "stat_boosts");
  tell(&TGameFeature::StatBoostFeatureV2, "stat_boosts_2");
  tell(&TGameFeature::TeamsFeature, "teams");
  tell(&TGameFeature::ZaphAllianceFeature, "zaph_alliances");
  tell(&TGameFeature::ZaphBattleFeature, "zaph_battles");
}
static const Answer _features("/feature/list", &TellFeatures);

static const Answer _energies("/energy/listGame", TListGameEnergyResponse::Own, "energies");

}  // namespace Quib::Samples
