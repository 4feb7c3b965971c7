#include "source/Features/BattleView/Loading/MirrorTransform.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace Quib {

TEST(MirrorTransformTest, TheMirrorImageFollowsItsObjectAndTheMirror) {
  TestScene scene;
  scene.Load(R"({ "name": "Self", "at": [5, 1, 0], "turn": [0, 90, 0] }, { "name": "Mirror", "at": [2, 9, 9] },
    { "name": "Image", "MirrorTransform": {} })");
  scene.App->Frame();
  auto& image = scene.Find<MirrorTransform>("Image");
  const auto where = [&] {
    scene.App->Frames(2);
    const Engine::Vector3 at = image.Owner().Position(), forward = image.Owner().Forward();
    return Engine::Format("{0:0.#} {1:0.#} {2:0.#}, to {3:0} {4:0} {5:0}", at.X, at.Y, at.Z, forward.X, forward.Y,
                          forward.Z);
  };
  EXPECT_EQ(where(), "0 0 0, to 0 0 1") << "nobody stands before it";
  image.SetTarget(scene.Object("Self"), scene.Object("Mirror"));
  EXPECT_EQ(image.Owner().Position(), (Engine::Vector3{-1, 1, 0})) << "at once";
  EXPECT_EQ(where(), "-1 1 0, to -1 0 0");
  scene.Object("Mirror").SetPosition({3, 0, 0});
  EXPECT_EQ(where(), "1 1 0, to -1 0 0");
  image.Plane = MirrorPlane::XY;
  EXPECT_EQ(where(), "5 1 0, to 1 0 0");
  Engine::Destroy(scene.Object("Self"));
  EXPECT_EQ(where(), "5 1 0, to 1 0 0");
}

}  // namespace Quib
