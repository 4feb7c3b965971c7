// Tests how a tutorial's steps follow each other, and when they activate the marked parts of scenes.
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using enum ETutorialStepType;

struct TutorialGroupsTest : OwnedItemsTest {
  TutorialServiceOnline Service{Services, Catalogue, Inventory};
  TutorialModelsContent Content;

  void Add(const std::string& name, const std::string& next, ETutorialStepType type, size_t moments = 1) {
    TutorialStepEntry step;
    step.Key = int32_t(Content.StepConfigList.size()) + 1;
    step.TutorialStep = name;
    step.NextStep = next;
    step.StepType = type;
    step.StepData.Configurations.resize(moments);
    Content.StepConfigList.push_back(std::move(step));
  }
  std::string Groups() {
    TutorialGroupsController controller(Content, Service);
    std::string reported;
    for (const auto& group : controller.Groups) {
      reported += group->IsOnRailsGroup ? "first:" : "";
      for (const auto& step : group->StepSequence()) reported += step->TutorialStep;
      reported += " ";
    }
    return reported;
  }
};

TEST_F(TutorialGroupsTest, AStepWithoutAPredecessorStartsAChain) {
  Add("a", "b", Basics);
  Add("b", "c", Intro);
  Add("c", "", Basics);
  Add("d", "nobody", Contextual);
  Add("e", "f", Contextual);
  Add("f", "g", Contextual);
  Add("g", "f", Contextual);  // leads back to "f": the chain ends there
  EXPECT_EQ(Groups(), "first:abc d efg ");
}

TEST_F(TutorialGroupsTest, AContextualGroupIsOfferedOnce) {
  Add("a", "", Contextual, 2);
  Add("b", "", Contextual);
  {
    TutorialGroupsController controller(Content, Service);
    const auto a = controller.Groups[0]->FirstStepEntry, b = controller.Groups[1]->FirstStepEntry;
    EXPECT_TRUE(controller.StartTutorialStep(a));
    EXPECT_FALSE(controller.StartTutorialStep(b));  // one at a time
    controller.AdvanceTutorial();
    EXPECT_EQ(controller.CurrentStepConfig, 1);
    controller.AdvanceTutorial();
    EXPECT_FALSE(controller.CurrentGroup);
    EXPECT_FALSE(controller.StartTutorialStep(a));
    EXPECT_TRUE(controller.HasContextualCompleted(a->Key));
  }
  EXPECT_EQ(Groups(), "b ");  // the finished group stays finished after a restart
}

TEST_F(TutorialGroupsTest, AfterAnEarlyEndOtherGroupsCanStart) {
  Add("a", "b", Intro);
  Add("b", "", Basics);
  Add("c", "", Contextual);
  TutorialGroupsController controller(Content, Service);
  controller.StartOnRailsTutorial();
  controller.EarlySyncAccountCalled = true;
  controller.SetOnRailsTutorialCompleted();
  EXPECT_TRUE(controller.StartTutorialStep(controller.Groups[1]->FirstStepEntry));
}

TEST_F(TutorialGroupsTest, AStepReachedOnlyByAJumpContinues) {
  Add("a", "b", Intro, 0);
  Add("b", "", Basics, 0);
  Add("aside", "b", Basics);
  TutorialGroupsController controller(Content, Service);
  controller.StartOnRailsTutorial();
  controller.AdvanceTutorial("aside");
  controller.AdvanceTutorial();
  ASSERT_TRUE(controller.CurrentStep);
  EXPECT_EQ(controller.CurrentStep->TutorialStep, "b");
}

TEST_F(TutorialGroupsTest, AMarkerIsActiveFromItsEarliestStepOn) {
  Add("a", "b", Intro);
  Add("b", "c", Basics, 2);
  Add("c", "", Basics);
  Content.MarkerConfig = {{"bank", "c"}, {"bank", "b"}, {"nowhere", "z"}};
  Content.FeatureMarkerConfig = {{"shop", "b", 1}};
  TutorialGroupsController controller(Content, Service);
  TutorialMarkersController markers(Content, controller);
  std::string received;
  Morvent::MessageRouter::AddListener<TutorialMarkerActivatedMessage>(
      [&](const TutorialMarkerActivatedMessage& message) { received += message.ActivatedMarker + " "; });
  Morvent::MessageRouter::AddListener<FeatureMarkerActivatedMessage>(
      [&](const FeatureMarkerActivatedMessage& message) { received += message.Marker + "! "; });
  EXPECT_TRUE(markers.UpdateMarkerActivation("bank"));  // no tutorial runs
  controller.StartOnRailsTutorial();
  EXPECT_FALSE(markers.UpdateMarkerActivation("bank"));
  EXPECT_TRUE(markers.UpdateMarkerActivation("nowhere"));
  for (const char* expected : {"", "bank ", "bank shop! ", "bank shop! "}) {
    markers.UpdateActivationConfigs();
    EXPECT_EQ(received, expected);
    if (controller.CurrentStep->TutorialStep != "c") controller.AdvanceTutorial();
  }
  EXPECT_TRUE(markers.UpdateMarkerActivation("bank"));
}

}  // namespace
}  // namespace Quib
