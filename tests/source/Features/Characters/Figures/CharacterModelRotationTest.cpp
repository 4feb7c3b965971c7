// The player turns a character by dragging; once let go, the character turns back.
#include "source/Features/Characters/Figures/CharacterModelRotation.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"

namespace Quib {
namespace {

TEST(CharacterModelRotationTest, TheModelFollowsTheFingerAndTurnsBackTheShortWay) {
  Engine::Application app({});
  app.Start();
  auto model = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template",
    "CharacterModelRotation": { "_target": "#Hero", "_rotationCurve": [[0, 0], [1, 1]] },
    "children": [{ "name": "Hero", "turn": [0, 170, 0] }] })");
  auto& area = Engine::Copy(model);
  app.Frame();
  const auto turn = [&] { return std::lround(area.Child("Hero")->Angles().Y); };
  const auto send = [&](Engine::PointerKind kind, float x) {
    // A click has to arrive as an event without dragging, since the end of a drag must not count
    // as a click.
    Engine::PointerEvent event{.Position = {x, 0}, .IsDragging = kind != Engine::PointerKind::Click};
    Engine::EventSystem::Send(area, kind, event);
  };
  int32_t clicks = 0;
  CharacterModelRotation::OnClicked.Add([&] { ++clicks; });
  send(Engine::PointerKind::Click, 0);
  EXPECT_EQ(clicks, 1);

  send(Engine::PointerKind::BeginDrag, 100);
  send(Engine::PointerKind::Drag, 110);
  // The drag of 10 pixels to the right takes 6 degrees from the 170 it started with.
  EXPECT_EQ(turn(), 164);  // 10 pixels in a fiftieth of a second
  // The first event repeats 110 and moves nothing. The ten steps after it add 6 degrees each: 164
  // + 60 = 224.
  for (int32_t x = 110; x >= 10; x -= 10) send(Engine::PointerKind::Drag, float(x));
  EXPECT_EQ(turn(), 224);
  send(Engine::PointerKind::EndDrag, 10);
  app.Frames(25);
  // Half of the curve's one second has passed, so half of the 54 degrees is left: 170 + 27 = 197.
  EXPECT_NEAR(turn(), 197, 3);
  app.Frames(30);
  EXPECT_EQ(turn(), 170);
  // Letting go after a drag hasn't counted as a click.
  EXPECT_EQ(clicks, 1);
  // The event is static and outlives the test, while its listener refers to the local clicks.
  CharacterModelRotation::OnClicked.Clear();
}

}  // namespace
}  // namespace Quib
