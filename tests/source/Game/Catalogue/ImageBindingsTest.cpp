// Bindings that choose one of several pictures, or wait for one. No screen uses the features in the last two tests.
#include <gtest/gtest.h>

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Sound/SoundGroupPlayers.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using Quib::ERawImageBindingState;
using Quib::RawImageBindingSetup;

struct GalleryViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Choice;
  Quib::PropertyBinding<RawImageBindingSetup> Picture;
  DESCRIBED(GalleryViewModel)
};
DESCRIBE(GalleryViewModel, Quib::ViewModel, Choice, Picture);

struct Horn : Quib::BaseSoundPlayer {
  const std::string& Name() const { return _soundName; }
  DESCRIBED(Horn)
};
DESCRIBE(Horn, Quib::BaseSoundPlayer);

struct ImageBindingsTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": {}, "GalleryViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  static GalleryViewModel& Screen() { return Find<GalleryViewModel>("Screen"); }
};

TEST_F(ImageBindingsTest, AnImageIsChosenByItsIndexOrItsName) {
  const std::string sources =
      R"("_sources": [ { "type": "Sprite", "Name": "sun" }, null, { "type": "Sprite", "Name": "Moon" } ])";
  LoadWith(R"({ "name": "Any", "Image": {}, "IndexBasedImageSourceBinding": { "_bindingProperty": "Choice", )" +
           sources + R"( } }, { "name": "Exact", "Image": {},
           "IndexBasedImageSourceBinding": { "_bindingProperty": "Choice", "_ignoreCase": false, )" +
           sources + "} }");
  const auto shown = [](const char* name) {
    const auto sprite = Find<Engine::Image>(name).Sprite;
    return sprite ? sprite->Name : "";
  };
  const struct {
    Engine::Any Choice;
    std::string Any, Exact;
  } cases[] = {{0, "sun", "sun"},   {std::string("moon"), "Moon", "sun"},  {1, "Moon", "sun"}, {3, "Moon", "sun"},
               {-1, "Moon", "sun"}, {std::string("stars"), "Moon", "sun"}, {2, "Moon", "Moon"}};
  for (const auto& [choice, any, exact] : cases) {
    SCOPED_TRACE(choice.ToText());
    Screen().Choice = choice;
    EXPECT_EQ(shown("Any"), any);
    EXPECT_EQ(shown("Exact"), exact);
  }
}

TEST_F(ImageBindingsTest, ASlowlyLoadedPictureFadesIn) {
  LoadWith(R"({ "name": "Picture", "RawImage": {},
    "RawImageBinding": { "_bindingProperty": "Picture", "_loadingWheel": "#Wheel" } }, { "name": "Wheel" })");
  const auto& image = Find<Engine::RawImage>("Picture");
  const auto texture = Engine::CreateAsset<Engine::Texture>();
  for (const int32_t frames : {2, 30}) {
    Screen().Picture = RawImageBindingSetup::Loading;
    EXPECT_TRUE(Object("Wheel").IsActive());
    EXPECT_FALSE(image.IsEnabled());
    App->Frames(frames);
    Screen().Picture = RawImageBindingSetup{ERawImageBindingState::On, texture};
    EXPECT_FALSE(Object("Wheel").IsActive());
    EXPECT_TRUE(image.IsEnabled());
    EXPECT_EQ(image.Color.A, frames == 2 ? 1 : 0);
    App->Frames(20);
    EXPECT_EQ(image.Color.A, 1);
  }
  Screen().Picture = RawImageBindingSetup{ERawImageBindingState::On, {}};
  EXPECT_FALSE(image.IsEnabled());  // no white box
}

TEST_F(ImageBindingsTest, TheLastSuffixIsAppendedToTheSoundName) {
  LoadWith(R"({ "name": "Horn", "Horn": { "_soundName": "reward" },
    "SoundGroupNameBinding": { "_bindingProperty": "Choice", "_append": true } })");
  for (const char* end : {"_rare", "", "_common"}) Screen().Choice = std::string(end);
  EXPECT_EQ(Find<Horn>("Horn").Name(), "reward_common");
}

TEST_F(ImageBindingsTest, ShadersReceiveRelativeCornerPositions) {
  LoadWith(R"({ "name": "Icon", "UiRect": { "SizeDelta": [40, 20] }, "Image": {},
    "RelativePositionAsUV1": { "tiling": [2, 1], "offset": [0, 0.5] } })");
  std::string corners;
  for (const auto& corner : Find<Engine::Graphic>("Icon").Mesh().Quads) {
    corners += std::to_string(int32_t(corner.Uv[1].X * 10)) + "," + std::to_string(int32_t(corner.Uv[1].Y * 10)) + " ";
  }
  EXPECT_EQ(corners, "0,15 20,15 20,5 0,5 ");
}

}  // namespace
