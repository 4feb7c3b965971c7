#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Components/Unused/AuthoringAttributes.h"
#include "framework/Components/Unused/MaterialComponents.h"
#include "framework/Components/Unused/MoviePlayer.h"
#include "framework/Components/Unused/PlaceComponents.h"
#include "framework/Components/Unused/PlatformDependentComponent.h"
#include "framework/Components/Unused/ScreenElementConfiguration.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

struct SmallComponentsTest : testing::Test {
  SmallComponentsTest() { App.Start(); }
  Engine::Application App;
  SceneObject& Parent = SceneObject::Create("parent");
  SceneObject& Object = SceneObject::Create("object", Parent);
};

void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT((a - b).Length(), 1e-3f) << a.X << ", " << a.Y << ", " << a.Z; }

TEST_F(SmallComponentsTest, AGlobalPositionIsCapturedKeptAndRestored) {
  Object.SetLocalPosition({1, 0, 0});
  auto& keep = Object.Add<Morvent::KeepGlobalPosition>();
  keep.KeepPositionNow = keep.CaptureGlobalPosNow = true;
  App.Frame();
  EXPECT_FALSE(keep.CaptureGlobalPosNow);
  Parent.SetPosition({0, 9, 0});
  App.Frame();
  EXPECT_EQ(Object.Position(), (Vector3{1, 0, 0}));
  keep.KeepPositionNow = false;
  keep.ResetNow = true;
  for (int i = 0; i < 2; ++i) {
    Object.SetLocalPosition({5, 5, 5});
    App.Frame();
    EXPECT_EQ(Object.LocalPosition(), (Vector3{1, 0, 0}));
  }
}

TEST_F(SmallComponentsTest, AGlobalRotationIsKeptWhenTheParentTurns) {
  Object.SetAngles({0, 30, 0});
  Object.Add<Morvent::KeepGlobalRotation>();
  auto& forced = SceneObject::Create("forced", Parent);
  forced.SetActive(false);
  forced.Add<Morvent::ForceGlobalRotation>().Rotation = {0, 0, 45};
  forced.SetActive(true);
  Parent.SetAngles({0, 90, 0});
  App.Frame();
  ExpectNear(Object.Angles(), {0, 30, 0});
  ExpectNear(forced.Angles(), {0, 0, 45});

  auto& looking = SceneObject::Create("looking");
  looking.Add<Morvent::SimpleLookAt>().Target = Object;
  Object.SetPosition({3, 0, 0});
  App.Frame();
  ExpectNear(looking.Forward(), {1, 0, 0});
}

TEST_F(SmallComponentsTest, ARotationFollowsItsClockAndCurve) {
  auto& scaled = Object.Add<Morvent::SimpleRotation>();
  scaled.Speed = {0, 10, 0};
  auto& other = SceneObject::Create("unscaled");
  auto& unscaled = other.Add<Morvent::SimpleRotation>();
  unscaled.Speed = {0, 10, 0};
  unscaled.UnscaledTime = true;
  Engine::Time::SetScale(0);
  App.Frame(1);
  ExpectNear(Object.Angles(), {});
  ExpectNear(other.Angles(), {0, 10, 0});
  Engine::Time::SetScale(1);

  auto& curved = SceneObject::Create("curved");
  curved.Add<Morvent::SimpleRotationWithCurve>().Axis = {0, 100, 0};
  for (float angle : {6.25f, 18.75f, 37.5f, 37.5f, 43.75f}) {  // 100 × 0.25 s × the curve at 0.25, 0.5, 0.75, 0, 0.25
    App.Frame(0.25f);
    ExpectNear(curved.Angles(), {0, angle, 0});
  }
}

TEST_F(SmallComponentsTest, AnObjectIsRemovedOnOtherPlatforms) {
  struct Case {
    Engine::Platform Platform;
    bool Morvent::PlatformDependentComponent::* Flag;
    bool IsKept;
  };
  using Component = Morvent::PlatformDependentComponent;
  for (const Case& c : std::vector<Case>{{Engine::Platform::Android, &Component::Android, true},
                                         {Engine::Platform::Android, &Component::iOS, false},
                                         {Engine::Platform::Web, &Component::WebGL, true},
                                         {Engine::Platform::Unknown, &Component::Linux, false}}) {
    Engine::Device().Platform = c.Platform;
    auto& object = SceneObject::Create("object");
    object.SetActive(false);
    object.Add<Component>().*c.Flag = true;
    object.SetActive(true);
    EXPECT_EQ(object.IsActive(), c.IsKept);
  }
  Engine::Device().Platform = Engine::Platform::Android;
  Object.SetActive(false);
  auto& component = Object.Add<Component>();
  component.DisableObjectOnRuntime = false;
  component.RemoveComponentOnRuntime = true;
  component.Android = component.All = component.None = true;
  Object.SetActive(true);
  App.Frame();  // `None` clears all platforms in this frame; the check follows
  EXPECT_TRUE(Object.IsActive());
  EXPECT_FALSE(Object.Find<Component>());
  Object.Add<Component>().DestroyObjectOnRuntime = true;
  Object.SetActive(true);
  App.Frame();
  EXPECT_FALSE(Parent.Child("object"));
}

TEST_F(SmallComponentsTest, MaterialsAreCopiedOncePerSourceOrPerObject) {
  auto source =
      Engine::Resources::Read<Engine::Material>(R"({ "type": "Material", "Values": { "_Color": "#FF0000" } })");
  auto make = [&](bool isShared) {
    auto& object = SceneObject::Create("object");
    object.SetActive(false);
    object.Add<Engine::MeshRenderer>().SharedMaterials = {source};
    object.Add<Morvent::InstantiateMaterial>().ShareBetweenObjects = isShared;
    object.SetActive(true);
    return object.Find<Engine::Renderer>()->SharedMaterials[0];
  };
  EXPECT_EQ(make(true), make(true));
  EXPECT_NE(make(false), make(false));
  EXPECT_NE(make(true), source);

  Object.Add<Engine::MeshRenderer>().SharedMaterials = {source};
  Object.Add<Morvent::UnscaledTimeMaterialParameter>();
  Engine::Time::SetScale(0);
  App.Frame(0.5f);
  App.Frame(0.5f);
  EXPECT_EQ(source->Get<float>("_UnscaledTime"), 1);
}

TEST_F(SmallComponentsTest, AMeshFadesWithTheCanvasAboveIt) {
  auto material =
      Engine::Resources::Read<Engine::Material>(R"({ "type": "Material", "Values": { "_Color": "#FF0000" } })");
  auto add = [&](SceneObject& object, const char* property) {
    object.SetActive(false);
    object.Add<Engine::MeshRenderer>().SharedMaterials = {material};
    auto& copier = object.Add<Morvent::CopyCanvasGroupAlphaToMeshRenderer>();
    copier.MaterialProperty = property;
    object.SetActive(true);
    return Engine::Ref(copier);
  };
  auto& group = Parent.Add<Engine::CanvasGroup>();
  group.Alpha = 0.5f;
  EXPECT_TRUE(add(Object, "_Color")->IsEnabled());
  auto own = Object.Find<Engine::Renderer>()->SharedMaterials[0];
  EXPECT_EQ(own->Get<Engine::Color>("_Color"), (Engine::Color{1, 0, 0, 0.5f}));
  group.Alpha = 0.25f;
  App.Frame();
  EXPECT_EQ(own->Get<Engine::Color>("_Color").A, 0.25f);
  EXPECT_EQ(material->Get<Engine::Color>("_Color").A, 1);

  EXPECT_FALSE(add(SceneObject::Create("below", Parent), "_Tint")->IsEnabled());
  EXPECT_FALSE(add(SceneObject::Create("alone"), "_Color")->IsEnabled());
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0].Text,
            "[CopyCanvasGroupAlphaToMeshRenderer] [Awake] Material does not have a property named \"_Tint\".");
  EXPECT_EQ(lines[1].Text, "[Awake] Couldn't find a canvas to copy.");
}

TEST_F(SmallComponentsTest, ScreenElementsAreShownForTheirType) {
  auto& hidden = SceneObject::Create("hidden");
  auto configuration = Engine::FromAny<Morvent::ScreenElementConfiguration<std::string>>(
      Engine::ValueMap{{"_type", "shop"},
                       {"_elements", Engine::ValueList{Engine::ValueMap{{"Element", Object}, {"IsActive", true}},
                                                       Engine::ValueMap{{"Element", hidden}, {"IsActive", false}}}}});
  configuration.NotifyType("home");
  EXPECT_TRUE(Object.IsActive() && hidden.IsActive());
  configuration.DeactivateAll();
  EXPECT_FALSE(Object.IsActive() || hidden.IsActive());
  configuration.NotifyType("shop");
  EXPECT_TRUE(Object.IsActive() && !hidden.IsActive());

  hidden.SetActive(false);
  Object.Add<Morvent::MoviePlayer>().EnableObjectAfterDone = hidden;
  App.Frame();
  EXPECT_TRUE(hidden.IsActive());
}

TEST(AuthoringAttributesTest, AnAffixIsAPrefixOrASuffix) {
  EXPECT_EQ(Morvent::AffixAttribute("kg").Suffix, "kg");
  EXPECT_EQ(Morvent::AffixAttribute("kg", true).Prefix, "kg");
  EXPECT_EQ(Morvent::AffixAttribute("kg", true).Suffix, "");
  EXPECT_EQ(Morvent::AffixAttribute("about", "kg").Suffix, "kg");
}

}  // namespace
