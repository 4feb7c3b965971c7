#include "source/Common/ViewModels/Attributes.h"

#include <gtest/gtest.h>

namespace {

struct PlayerProfileModel : Engine::Object {
  DESCRIBED(PlayerProfileModel)
};
struct HUDModel : PlayerProfileModel {
  DESCRIBED(HUDModel)
};
struct ModelBindingTest : Engine::Object {
  DESCRIBED(ModelBindingTest)
};
DESCRIBE(PlayerProfileModel, Engine::Object);
DESCRIBE(HUDModel, PlayerProfileModel);
DESCRIBE(ModelBindingTest, Engine::Object);
const Quib::BindingModelAttribute _profile(PlayerProfileModel::OwnType), _hud(HUDModel::OwnType, "  Head up ");
const Quib::BindingTypesAttribute _types(PlayerProfileModel::OwnType, {typeid(int32_t)});

TEST(AttributesTest, AViewModelsNameIsItsClassOrAuthored) {
  EXPECT_EQ(_profile.GetName(PlayerProfileModel::OwnType), "Player Profile");
  EXPECT_EQ(_profile.GetName(HUDModel::OwnType), "HUD");
  EXPECT_EQ(_profile.GetName(ModelBindingTest::OwnType), "Test");
  const Quib::InjectsAttribute injects({"Season", nullptr, &HUDModel::OwnType, &ModelBindingTest::OwnType});
  EXPECT_EQ(injects.Names, (std::vector<std::string>{"Season", "Head up", "HUD"}));
  EXPECT_EQ(Quib::BindingTypesAttribute::Types(HUDModel::OwnType).size(), 1u);
}

}  // namespace
