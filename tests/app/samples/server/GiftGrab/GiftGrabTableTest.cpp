// The colour of the table, which changes with the stage.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "source/Features/GiftGrab/Table/GiftGrabTableColorChanger.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct GiftGrabTableTest : testing::Test, TestScene {
  void SetUp() override {
    Load(
        R"({ "name": "Table", "GiftGrabTableColorChanger": { "_tableRenderer": "#Cloth", "_tableShadowRenderer": "#Shadow" },
      "children": [
        { "name": "Cloth", "MeshRenderer": { "SharedMaterials": [{ "type": "Material", "Values": { "_TintColor": "#000000" } }] } },
        { "name": "Shadow", "MeshRenderer": { "SharedMaterials": [{ "type": "Material", "Values": { "_BaseColor": "#FFFFFF" } }] } } ] })");
    App->Frames(2);
  }
  static void Fade(float seconds, float red) {
    GiftGrabTableColorChanger::Instance->LerpColor(seconds, Engine::Color{red, 0, 0, 1});
  }
  static float RedOf(const char* object, const char* property) {
    return Find<Engine::MeshRenderer>(object).SharedMaterials[0]->Get<Engine::Color>(property).R;
  }
  static float Red() { return RedOf("Cloth", "_TintColor"); }
};

TEST_F(GiftGrabTableTest, AFadeStartsFromTheCurrentColour) {
  Fade(1, 1);
  App->Frames(25);
  const float half = Red();
  EXPECT_NEAR(half, 0.5f, 0.05f);
  Fade(1, 0);
  EXPECT_NEAR(Red(), half, 0.05f);
  App->Frames(60);
  EXPECT_EQ(Red(), 0);
  EXPECT_EQ(RedOf("Shadow", "_BaseColor"), 0);
}

TEST_F(GiftGrabTableTest, TheColourIsKeptWithoutADurationAndWhileInactive) {
  Fade(0, 1);
  App->Frames(5);
  EXPECT_EQ(Red(), 0);
  Fade(1, 1);
  App->Frames(5);
  const float reached = Red();
  Object("Table").SetActive(false);
  App->Frames(5);
  Object("Table").SetActive(true);
  App->Frames(5);
  EXPECT_EQ(Red(), reached);
}

}  // namespace
}  // namespace Quib
