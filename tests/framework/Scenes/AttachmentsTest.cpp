#include "framework/Scenes/Unused/Attachments.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"

namespace {

ENUM(Size, Small, Large);
ENUM(Place, Head, Hand);

struct Slot : Morvent::BaseAttachmentSlot<Size, Place> {
  DESCRIBED(Slot)
};
DESCRIBE(Slot, Engine::Component, SlotType, Location);
struct Point : Morvent::BaseAttachmentPoint<Size> {
  DESCRIBED(Point)
};
DESCRIBE(Point, Engine::Component, SlotType, AttachmentMeshes);
struct OnlyIn : Morvent::BaseAttachmentEnableInSlots<Size> {
  DESCRIBED(OnlyIn)
};
DESCRIBE(OnlyIn, Engine::Component, EnableInSlotTypes);
struct Hat : Morvent::BaseAttachmentRoot<Size, Place> {
  void OnAttachmentAttached() override { ++Attached; }
  int Attached = 0;
  DESCRIBED(Hat)
};
DESCRIBE(Hat, Engine::Component, TargetLocation, TargetRoot, AttachOnStart);

struct AttachmentsTest : testing::Test {
  AttachmentsTest() { App.Start(); }
  Engine::SceneObject& AddSlot(std::string name, Size size, Engine::Vector3 at) {
    auto& object = Engine::SceneObject::Create(std::move(name), Body);
    object.SetLocalPosition(at);
    object.Add<Slot>().SlotType = size;
    return object;
  }
  Hat& MakeHat() {
    auto& object = Engine::SceneObject::Create("hat");
    for (Size size : {Size::Small, Size::Small, Size::Large}) {
      auto& point = Engine::SceneObject::Create("point", object);
      point.SetLocalPosition({0, float(object.Children().size()), 0});
      point.Add<Point>().SlotType = size;
      auto& mesh = Engine::SceneObject::Create("mesh", object);
      mesh.SetActive(false);
      point.Find<Point>()->AttachmentMeshes = {mesh};
    }
    Engine::SceneObject::Create("feather", object).Add<OnlyIn>().EnableInSlotTypes = {Size::Large};
    Hat& hat = object.Add<Hat>();
    hat.TargetRoot = Body;
    return hat;
  }
  static std::vector<std::string> Problems() {
    std::vector<std::string> texts;
    for (const auto& line : Engine::Log::Lines()) texts.push_back(line.Text);
    Engine::Log::Clear();
    return texts;
  }
  Engine::Application App;
  Engine::SceneObject& Body = Engine::SceneObject::Create("body");
};

TEST_F(AttachmentsTest, AnAttachmentAlignsItsPointWithTheSlot) {
  Body.SetPosition({10, 0, 0});
  auto& small = AddSlot("small", Size::Small, {0, 5, 0});
  Hat& hat = MakeHat();
  ASSERT_TRUE(hat.Attach());
  EXPECT_EQ(hat.Owner().Parent()->Name, "pivot");
  EXPECT_EQ(hat.CurrentAttachmentPivot()->Position(), (Engine::Vector3{10, 5, 0}));
  // Of two points, the later one is used.
  EXPECT_EQ(hat.CurrentAttachmentPivot()->LocalPosition(), (Engine::Vector3{0, 3, 0}));
  auto meshes = hat.Owner().Children();
  EXPECT_FALSE(meshes[1]->IsActive());
  EXPECT_TRUE(meshes[3]->IsActive());
  auto feather = hat.Owner().Child("feather");
  EXPECT_FALSE(feather->IsActive());

  // The only slot remains available to its own attachment, but not to others.
  auto first = hat.Owner().Parent();
  EXPECT_TRUE(hat.Attach());
  EXPECT_NE(hat.Owner().Parent(), first);
  EXPECT_TRUE(small.Find<Slot>()->IsOccupied());
  EXPECT_FALSE(MakeHat().Attach(Body, true));
  EXPECT_EQ(Problems(), std::vector<std::string>());

  AddSlot("large", Size::Large, {});
  hat.Detach();
  EXPECT_FALSE(hat.Owner().Parent());
  EXPECT_FALSE(small.Find<Slot>()->IsOccupied());
  App.Frame();
  EXPECT_TRUE(small.Children().empty());
  EXPECT_TRUE(MakeHat().Attach() && MakeHat().Attach());
  EXPECT_FALSE(hat.Attach());
  Engine::DestroyNow(Body.Child("large/pivot"));
  EXPECT_TRUE(hat.Attach());
  EXPECT_TRUE(feather->IsActive());  // hidden in the small slot, shown in a large one
  EXPECT_EQ(hat.Attached, 3);
}

TEST_F(AttachmentsTest, MissingPartsOfAnAttachmentAreLogged) {
  Hat& hat = MakeHat();
  EXPECT_FALSE(hat.Attach());
  AddSlot("small", Size::Small, {}).Find<Slot>()->Location = Place::Hand;
  hat.TargetLocation = Place::Hand;
  EXPECT_FALSE(MakeHat().Attach(Body, true));
  for (auto* point : hat.Owner().FindAllBelow<Point>()) Engine::Destroy(point);
  EXPECT_FALSE(hat.Attach(Body, true));
  Slot& slot = *Body.Child("small")->Find<Slot>();
  Engine::SceneObject::Create("other hat", slot.Owner()).Add<Hat>().Owner().SetActive(false);
  EXPECT_FALSE(hat.Attach());
  EXPECT_EQ(Problems(), (std::vector<std::string>{
                            "[BaseAttachmentRoot`2] [AttachmentRoot] Slot Head not found in target: body",
                            "[BaseAttachmentRoot`2] Attachment point not found in attachment for slot type: Small",
                            "[BaseAttachmentRoot`2] No active slots of type Hand available in target: body",
                        }));
}

TEST_F(AttachmentsTest, AttachmentRequestsAreHandledFrameByFrame) {
  AddSlot("small", Size::Small, {});
  Hat& hat = MakeHat();
  hat.AttachOnStart = true;
  App.Frame();
  App.Frame();
  EXPECT_EQ(hat.Attached, 0);
  App.Frame();
  EXPECT_EQ(hat.Attached, 1);
  hat.DoAttachNow = hat.DoUnattachNow = true;
  App.Frame();
  EXPECT_EQ(hat.Attached, 2);
  EXPECT_TRUE(hat.Owner().Parent());
  App.Frame();
  EXPECT_FALSE(hat.Owner().Parent());
  hat.Owner().SetParent(Body);
  hat.Detach();
  App.Frame();
  // With an attachment, only its pivot object is destroyed, not another parent.
  EXPECT_TRUE(Engine::Ref<Engine::SceneObject>(Body));
}

}  // namespace
