#include "source/Game/Scenes/GamePerformanceManager.h"

#include <gtest/gtest.h>

#include "framework/UI/UIManager.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/support/TestScene.h"

using namespace Quib;

namespace {
struct GamePerformanceManagerTest : testing::Test, TestScene {
  static std::string Calls() {  // since the start, with the last argument of each
    std::string calls;
    for (const auto& call : Engine::Bridge::Calls("PerformanceTuner.")) {
      calls += call.Name.substr(call.Name.find('.') + 1);
      if (!call.Arguments.empty() && !call.Arguments.back().Is<Engine::ValueMap>())
        calls += "=" + call.Arguments.back().ToText();
      calls += " ";
    }
    return calls;
  }
};
}  // namespace

TEST_F(GamePerformanceManagerTest, LoadingTimesOfKnownStatesAreRecorded) {
  Load(R"({ "name": "A", "GamePerformanceManager": {} }, { "name": "B", "GamePerformanceManager": {} })");
  Engine::Bridge::SetResponse("PerformanceTuner.start", "OK");
  Engine::Bridge::SetResponse("PerformanceTuner.startRecordingLoadingTime", 7);
  App->Frame();
  Engine::Bridge::Raise("PerformanceTuner.IUploadListener.onTelemetryUploaded", {"hourly"});
  EXPECT_EQ(Problems(),
            "[APT] Android Performance Tuner started with code: OK\n"
            "[APT] Telemetry uploaded with request name: hourly\n");
  EXPECT_FALSE(Object("B").Find<GamePerformanceManager>());
  auto manager = GamePerformanceManager::Instance();
  manager->StopRecordingLoadingEvent(manager->StartRecordingGameStateLoadingEvent(GameState::Home));
  manager->StopRecordingLoadingEvent(manager->StartRecordingGameStateLoadingEvent(GameState::CityBuilder));
  EXPECT_EQ(Calls(), "new start startRecordingLoadingTime=GamestateHome stopRecordingLoadingTime=7 ");
  EXPECT_EQ(Problems(), "Could not find loading event GamestateCityBuilder in annotation loading events.\n");
}

TEST_F(GamePerformanceManagerTest, LoadingTimesOfScreensAreRecorded) {
  AddScene("store", "");
  Load(R"({ "name": "A", "GamePerformanceManager": {}, "UISceneBinder": { "UISceneBindConfig": { "SceneMap": [
    { "UIState": "SHOP", "UnloadUIState": "HOME", "Scene": "store" } ] } } })");
  Engine::Bridge::SetResponse("PerformanceTuner.startLoadingGroup", 3);
  Morvent::UIManager::Instance().RegisterState(0, "SHOP");
  App->Frame();
  Morvent::UIManager::Instance().ChangeState("SHOP");
  App->Frames(3);
  EXPECT_EQ(Calls(),
            "new start startLoadingGroup startRecordingLoadingTime=SceneUiShop stopRecordingLoadingTime=0 "
            "stopLoadingGroup=3 ");
}
