/*
 * Checks the index that finds catalogue models by id, name and type. A random test compares it
 * with a plain list searched from front to back. Another refreshes the index from a newer response
 * and checks that items held by other code stay the same objects and remain readable after the old
 * response is freed. The last one reads single items through their records.
 */
#include "source/Game/Catalogue/CatalogueIndex.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "protocol/consumables.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

using namespace Client;

using Material = CatalogueItem<TMaterial, GameItemType::Material, GIBaseCappedItem>;

static std::shared_ptr<GIModel> Region(const std::string& id, const std::string& name) {
  TRegion region;
  region.Id = id;
  region.Name = name;
  return MakeItem<GIRegion>(region);
}

TEST(CatalogueIndexTest, AfterRandomChangesTheIndexMatchesPlainLists) {
  // The fixed seed repeats the same changes on every run. Taking the remainder keeps the numbers
  // equal across standard libraries, which a standard distribution wouldn't guarantee.
  std::mt19937 random(12);
  auto any = [&](int count) { return int(random() % unsigned(count)); };
  CatalogueIndex index;
  CatalogueIndex::Models all;  // as a plain list
  // Holds the type under which an id was first added. Adding the id again under another type
  // doesn't move it.
  std::map<const GIModel*, GameItemType> types;
  for (int round = 0; round < 400; ++round) {
    const auto type = any(2) ? GameItemType::Region : GameItemType::Bank;
    CatalogueIndex::Models models;
    // 600 ids and 90 names make repeats frequent, within one batch too. All models are regions,
    // even those added as Bank, so the type comes from the argument of Add and not from the class.
    for (int i = any(8); i > 0; --i) models.push_back(Region(std::to_string(any(600)), "n" + std::to_string(any(90))));
    index.Add(type, models);
    for (const auto& model : models) {
      auto known = std::ranges::find(all, model->Id(), &GIModel::Id);
      if (known == all.end()) {
        all.push_back(model);
        types[model.get()] = type;
      } else {
        ASSERT_EQ(index.ById(model->Id()), *known);  // the same object, with the newer name
      }
    }
    // Unknown stands for all types, and the models must come in the order in which their ids were
    // first added.
    ASSERT_EQ(index.OfType(GameItemType::Unknown), all);
    for (auto wanted : {GameItemType::Region, GameItemType::Bank, GameItemType::Unknown}) {
      const std::string name = "n" + std::to_string(any(90));
      // Among models with the same name, the one added first wins. The list holds the same objects
      // as the index, so it sees renamed models without being updated.
      auto first = std::ranges::find_if(all, [&](const auto& model) {
        return model->Name() == name && (wanted == GameItemType::Unknown || types[model.get()] == wanted);
      });
      ASSERT_EQ(index.ByName(name, wanted), first == all.end() ? nullptr : *first);
    }
  }
  // Guards the test itself: 400 rounds of 3.5 models on average draw about 1400 ids out of 600,
  // enough to find more than 500 different ones.
  EXPECT_GT(all.size(), 500u);
}

TEST(CatalogueIndexTest, ARefreshUpdatesHeldItemsAndFreesTheOldResponse) {
  Engine::Application app;
  auto response = std::make_shared<TListModelsResponse>();
  for (const char* id : {"north", "", "south"}) {  // one is unusable
    TRegion region;
    region.Id = id;
    region.Name = std::string("the_") + id;
    region.LocalizationKeysMap["TITLE"] = region.Name + "_title";
    response->RegionListResponse->RegionList.push_back(region);
  }
  CatalogueIndex index = ModelList::Read(response);
  auto north = index.ById("north"), south = index.ById("south");
  ASSERT_TRUE(north && south);
  EXPECT_EQ(index.OfType(GameItemType::Region).size(), 2u);

  auto newer = std::make_shared<TListModelsResponse>(*response);
  // Keeps north and drops the rest, so the refresh both renames an item and leaves one out.
  newer->RegionListResponse->RegionList.resize(1);
  newer->RegionListResponse->RegionList[0].Name = "arctic";
  index.Add(ModelList::Read(newer));
  // Has to follow Add, when north already reads the newer record. South has none and still depends
  // on the old response until this call. The use count of 1 proves that only the test holds the
  // response.
  index.DetachFromResponse(response);
  EXPECT_EQ(response.use_count(), 1);
  response.reset();
  EXPECT_EQ(north->Name(), "arctic");
  EXPECT_EQ(north->GetLocalizationKey("TITLE"), "the_north_title");
  // The newer catalogue no longer lists it, but code that holds it can still read it.
  EXPECT_EQ(south->GetLocalizationKey("TITLE"), "the_south_title");
  EXPECT_EQ(south->GetLocalizationKey("DESCRIPTION"), "");
  // South has left the list of its type but can still be found by its id.
  EXPECT_EQ(index.OfType(GameItemType::Region), CatalogueIndex::Models{north});
  EXPECT_EQ(index.ById("south"), south);
  // South returns to the list as the object held since the start, not as the new one passed in.
  index.Add(GameItemType::Region, {Region("south", "the_south")});
  EXPECT_EQ(index.OfType(GameItemType::Region), (CatalogueIndex::Models{north, south}));
}

TEST(CatalogueItemTest, AnItemReadsItsRecord) {
  TMaterial record;
  record.Id = "wood";
  record.AssetsMap[TEAssetType::ICON] = "icon_wood";
  record.AssetsMap[TEAssetType::SOUND] = "knock";
  record.QuantityCap = 50;
  auto wood = MakeItem<Material>(record);
  EXPECT_EQ(wood->AssetsMap()[EAssetType::Icon], "icon_wood");
  EXPECT_EQ(wood->AssetsMap()[EAssetType::Sound], "knock");
  EXPECT_FALSE(wood->AssetsMap().contains(EAssetType::Model));
  // With a cap of 50 the amount is shown as "7/50". HideAmount takes precedence over the cap and
  // gives an empty text.
  EXPECT_EQ(wood->GetFormattedAmount(7, "7"), "7/50");
  record.HideAmount = true;
  wood->Copy(*MakeItem<Material>(record));
  EXPECT_EQ(wood->GetFormattedAmount(7, "7"), "");
  wood->Copy(*Region("stone", "stone"));  // a model of another class changes nothing
  EXPECT_EQ(wood->Id(), "wood");
  // An item created without a record can still be read.
  EXPECT_EQ(Material().Id(), "");
}

}  // namespace Quib
