#include <gtest/gtest.h>

#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"
#include "source/Features/AllianceWars/Map/AllianceWarsFlagMaterialSetup.h"
#include "tests/support/TestScene.h"

namespace Quib {

TEST(AllianceWarsFlagTest, ObjectsThatShareAMaterialShowTheSameFlag) {
  TestScene scene;
  scene.Folder.Write("flag.asset", R"({ "type": "Material" })");
  const std::string setup = R"("MeshRenderer": {},
    "AllianceWarsFlagMaterialSetup": { "_material": "flag.asset", "_renderers": ["#)";
  scene.Load(R"({ "name": "Ship", )" + setup + R"(Ship"] } }, { "name": "Port", )" + setup + R"(Port"] } })");
  scene.App->Frames(2);
  const auto flag = Engine::CreateAsset<Engine::Texture>(), red = Engine::CreateAsset<Engine::Texture>();
  const auto palette = Engine::CreateAsset<AllianceFlagPaletteAsset>();
  palette->RampRTexture = red;
  scene.Find<AllianceWarsFlagMaterialSetup>("Port").SetFlag(flag);
  scene.Find<AllianceWarsFlagMaterialSetup>("Port").SetPalette(palette);
  scene.Find<AllianceWarsFlagMaterialSetup>("Port").SetPalette({});
  const auto& shown = scene.Find<Engine::MeshRenderer>("Ship").SharedMaterials;
  ASSERT_EQ(shown.size(), 1u) << scene.Problems();
  EXPECT_EQ(shown[0]->Get<Engine::Ref<Engine::Texture>>("_MainTex"), flag);
  EXPECT_EQ(shown[0]->Get<Engine::Ref<Engine::Texture>>("_RampR"), red);
}

}  // namespace Quib
