// What the authors of the content have tuned for each character.
#include "engine/files/Files.h"
#include "source/Common/Util/BinaryObjects.h"
#include "source/Features/BattleView/Stage/CharacterModelScaleData.h"
#include "source/Features/BattleView/Stage/LifeBarPositionData.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

TEST(CharacterNumbersTest, ACharactersNumberHasPriorityOverItsFamilys) {
  BundleDevice device;
  const std::map<std::string, float> heights = {{"ember", 2.5f}, {"element_family", 2}};
  const auto add = [&](const std::string& file, const Engine::Bytes& content) {
    const std::string bundle = AssetBundlePaths::AssetPathToBundleName(file);
    Engine::Files::Write(file, content);
    device.Manifest += "\"" + bundle + "\": [], ";
    device.AddFile(bundle, {file});
  };
  add(AssetBundlePaths::LIFE_BAR_POSITIONS_FILE_BUNDLE_PATH, BinaryObjects::Write(heights));
  add("Assets/UI/Prefabs/LoginCalendar/character_scales.bytes", {1, 2, 3});
  device.Manifest += R"("characters/element/frost/prefabs/frost_1": [])";
  device.Start();
  ASSERT_TRUE(device.App.FramesUntil([&] { return device.Loader().BundleTree() != nullptr; }));

  const auto lifeBars = The<LifeBarPositionData>();
  const auto scales = The<CharacterModelScaleData>();
  const auto reported = [&] {
    return Engine::Format("{0} {1} {2}", lifeBars->Of("ember"), lifeBars->Of("frost"), lifeBars->Of("nobody"));
  };
  EXPECT_EQ(reported(), "1.5 1.5 1.5");
  int32_t attempts = 0;
  for (CharacterNumbers* numbers : std::initializer_list<CharacterNumbers*>{lifeBars.Get(), scales.Get()}) {
    numbers->OnInitialized.Add([&] { ++attempts; });
    numbers->Initialize();
  }
  ASSERT_TRUE(device.App.FramesUntil([&] { return attempts == 2; }));
  EXPECT_EQ(reported(), "2.5 2 1.5");
  EXPECT_FALSE(scales->IsInitialized()) << "its file is damaged";
  EXPECT_EQ(scales->Of("ember"), 1);
}

}  // namespace
}  // namespace Quib
