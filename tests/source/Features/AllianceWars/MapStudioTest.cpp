// How a war's map is laid out, and the effects that play on it.
#include <gtest/gtest.h>

#include "source/Features/AllianceWars/Map/AllianceVfxPooler.h"
#include "source/Features/AllianceWars/Map/Authoring/Band.h"
#include "source/Features/AllianceWars/Map/Authoring/DistributionTemplateBehaviour.h"
#include "source/Features/AllianceWars/Map/LinePointDistributor.h"
#include "source/Features/AllianceWars/Map/OrderedObjectComparer.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

TEST(MapStudioTest, FamiliesAreCentredInTheirPartOfTheLine) {
  struct Case {
    float Length, FamilyGap, MaxStep;
    int32_t Family, Families;
    std::vector<float> Places;
  };
  for (const Case& one : std::vector<Case>{{20, 10, 5, 0, 1, {10}},
                                           {20, 10, 5, 0, 1, {5, 8.3333f, 11.6667f, 15}},
                                           {60, 10, 5, 0, 2, {10, 15, 20}},
                                           {60, 10, 5, 1, 2, {40, 45, 50}},
                                           {40, 0, 5, 1, 2, {30}},
                                           {20, 10, 5, 0, 0, {10}},
                                           {0, 10, 5, 0, 1, {0, 0}}}) {
    const std::vector<Engine::Vector3> line{{0, 0, 0}, {one.Length / 4, 0, 0}, {one.Length / 4, 0, one.Length * 3 / 4}};
    std::vector<Engine::Vector3> positions(one.Places.size());
    LinePointDistributor::Distribute(positions, line, one.FamilyGap, one.MaxStep, one.Family, one.Families);
    for (size_t i = 0; i < positions.size(); ++i) {
      EXPECT_NEAR(positions[i].X + positions[i].Z, one.Places[i], 0.001f) << one.Length << " " << one.Family;
    }
  }
  EXPECT_EQ(LinePointDistributor::GetPointOnLine({}, 3, 5), Engine::Vector3());
}

TEST(MapStudioTest, MissingPointsAreSortedFirst) {
  const BandPointData first{{}, 1}, third{{}, 3};
  std::vector<const BandPointData*> points{&third, nullptr, &first};
  std::ranges::sort(points, OrderedObjectComparer());
  EXPECT_EQ(points, (std::vector<const BandPointData*>{nullptr, &first, &third}));
}

TEST(MapStudioTest, ATemplateFollowsMovedObjects) {
  TestScene scene;
  scene.Load(R"({ "name": "isles", "DistributionTemplateBehaviour": {},
    "DistributionTemplateJsonExporter": { "DistributionTemplate": "#isles" }, "children": [
      { "name": "hill", "Band": {}, "BandData": { "WarZone": "Top" }, "children": [
          { "name": "b", "at": [1, 2, 3], "BandPoint": {} }, { "name": "a", "at": [4, 5, 6], "BandPoint": {} } ] },
      { "name": "slope", "Band": {}, "BandData": { "WarZone": "Left", "ParentBand": "#hill" } } ] })");
  scene.App->Frames(3);
  const auto& made = scene.Find<DistributionTemplateBehaviour>("isles");
  const auto bands = [&] { return made.WarZoneDistributionTemplateData()->Bands; };
  ASSERT_EQ(bands().size(), 2u) << scene.Problems();
  // A band without a name is called after its place, in the zone of its parent.
  EXPECT_EQ(bands()[0].Identifier, "band_1_top_1");
  EXPECT_EQ(bands()[0].AnchorBandId, "hill");
  EXPECT_EQ(bands()[1].BandPoints[1].Position, (Engine::Vector3{4, 5, 6}));

  scene.Object("hill").Children()[0]->SetSiblingIndex(1);
  scene.Object("hill").Children()[0]->SetPosition({7, 8, 9});
  scene.App->Frames(2);
  EXPECT_EQ(bands()[1].BandPoints[0].Position, (Engine::Vector3{7, 8, 9}));
  EXPECT_EQ(bands()[1].BandPoints[1].Position, (Engine::Vector3{1, 2, 3}));

  auto& exporter = scene.Find<DistributionTemplateJsonExporter>("isles");
  exporter.Export();
  EXPECT_NE(exporter.Json.find(R"("WarZone":1,"Order":0,"MinDistanceBetweenNodes":1,"MinDistanceBetweenFamilies":10)"),
            std::string::npos)
      << exporter.Json;
  EXPECT_NE(exporter.Json.find(R"({"Position":{"x":7,"y":8,"z":9},"Order":0})"), std::string::npos);

  scene.Problems();
  // The hill's own child can't be its parent.
  scene.Find<BandData>("hill").SetParentBand(scene.Find<BandData>("band_1_top_1"));
  EXPECT_EQ(scene.Problems(), "Band can't parent itself : hill\n");
  Engine::Destroy(scene.Object("band_1_top_1"));
  scene.App->Frames(2);
  EXPECT_EQ(bands().size(), 1u);
}

TEST(MapStudioTest, AnEffectIsReusedAfterItHasPlayed) {
  TestScene scene;
  scene.Folder.Write("boom.template", R"({ "type": "Template", "active": false, "OneShotAllianceVfx": {},
    "ParticleSystem": { "Duration": 1.5, "StartLifetimeMultiplier": 2 } })");
  scene.Load(R"({ "name": "Pool", "AllianceVfxPooler": { "_vfxsToPool": [
      { "vfxType": "ExplosionTower", "amountToPool": 2 }, { "vfxType": "ExplosionCannon" } ],
    "_poolAsset": { "type": "AllianceVfxPoolAsset", "Vfxs": [{ "Type": "ExplosionTower", "Template": "boom.template" }] } } })");
  scene.App->Frames(1);
  using enum EAllianceVfxType;
  const auto pool = AllianceVfxPooler::SharedInstance();
  ASSERT_TRUE(pool) << scene.Problems();
  EXPECT_FALSE(pool->GetVfxByType(ExplosionCannon));
  int32_t ended = 0;
  const auto play = [&] {
    const auto effect = pool->GetVfxByType(ExplosionTower);
    if (effect) effect->Play(ExplosionTower, [&](EAllianceVfxType) { ++ended; });
    return bool(effect);
  };
  EXPECT_TRUE(play() && play());
  EXPECT_FALSE(play());
  const double begin = Engine::Time::Now();
  ASSERT_TRUE(scene.App->FramesUntil([&] { return ended == 2; }, 1000));
  EXPECT_NEAR(Engine::Time::Now() - begin, 3.5, 0.1);
  EXPECT_TRUE(play());
}

}  // namespace
}  // namespace Quib
