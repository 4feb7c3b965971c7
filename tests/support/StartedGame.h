#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "app/samples/game/GameBundles.h"
#include "app/samples/game/Hands.h"
#include "app/samples/server/SampleServer.h"
#include "client/QuibPlatformFacade.h"
#include "engine/Application.h"
#include "engine/device/Device.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "sdk/Sdk.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Screens/SkipPopup.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/TestFolder.h"
#include "tests/support/UnknownNames.h"

namespace Quib {

// The real client with a player who wants to get to the home screen. The folder keeps the player's data between starts.
struct PlayedGame : Hands {
  std::optional<Engine::Application> App;

  void Start(const std::string& folder, const std::string& serverAddress) {
    App.reset();
    Morvent::AddFramework();
    Kestrix::AddSdk();
    App.emplace(Engine::ApplicationSettings{.Data = folder, .FirstScene = SceneConstants::SCENE_BOOTSTRAP});
    App->Start();
    MakePackage(Engine::Device().ShippedFolder = folder + "/package");
    Samples::SampleServer::ConnectTo(serverAddress);
  }
  // Returns false if all taps are accepted anyway.
  static bool RemoveTapGuard() {
    if (SpamBlocker::IsSpamFree()) return false;
    for (auto* guard : Engine::Scenes::FindAll<SpamBlocker>()) Engine::Destroy(guard->Owner());
    return true;
  }
  // Plays to the home screen as fast as possible: confirms all questions on the way, and closes errors and popups.
  // Gives up a battle that was interrupted.
  bool GoHome(int32_t frames = 3000) {
    SkipPopup::SkipPopups = true;
    bool hadGuard = false;
    const Engine::Finally end([&] {
      SkipPopup::SkipPopups = false;
      if (hadGuard) Engine::SceneObject::Create("TapGuard").Add<SpamBlocker>();
    });
    return App->FramesUntil(
        [&hadGuard, frame = 0, calmFrames = 0]() mutable {
          hadGuard |= RemoveTapGuard();
          static constexpr const char* buttons[] = {"Agree", "Accept", "Retry", "OK", "No", "Close", "Continue"};
          const char* button = buttons[++frame / 5 % std::size(buttons)];  // tries one after the other
          if (frame % 5 == 0 && CanTap(button)) Touch(button);
          calmFrames = IsHome() ? calmFrames + 1 : 0;
          return calmFrames > 5;  // no further popup appears
        },
        frames);
  }
  // Runs the frames of this many seconds. Time stops while a response is pending, unless `isLost` says that it will
  // never come.
  void Play(double seconds, bool isLost = false) {
    const double end = Engine::Time::UnscaledNow() + seconds;
    const auto isOver = [end] { return Engine::Time::UnscaledNow() >= end; };
    while (isLost && !isOver()) App->Frame();
    while (!isOver()) App->FramesUntil(isOver);
  }
  // Waits until no response is pending, and the game has processed the last one.
  bool WaitForResponses() {
    const bool isDone =
        App->FramesUntil([] { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0; });
    App->Frame();
    return isDone;
  }
  // Waits for realtime messages. They take real time, so the frames are slowed down.
  template <class F>
  bool WaitInRealTime(F holds) {
    return App->FramesUntil([&] { return usleep(200), holds(); }, 50'000);
  }
  static bool IsHome() { return CanSee("HOME"); }

  static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }
  template <class T>
  static Engine::Ref<T> Service() {
    return Locator().Resolve<ClientServices>()->Get<T>();
  }
  static void Reset() { Locator().Resolve<QuibSceneManager>()->ResetGame(); }
  static bool Shows(const std::string& state) {
    const auto states = Morvent::UIManager::Instance().CurrentStates();
    return std::ranges::find(states, state) != states.end();
  }
};

// A `PlayedGame` with its own server:
//   Start();
//   ASSERT_TRUE(GoHome());
//   Tap("Goals");                                       // app/samples/game/Hands.h has all that a player can do
//   EXPECT_TRUE(App->FramesUntil([] { return CanSee("DAILY_GOALS"); })) << Texts();
// Its tests also fail for unknown names in the data of each visited screen, and if the constructor of a service or
// facade needs another one that is created later.
struct StartedGame : testing::Test, PlayedGame {
  Samples::SampleServer Server;
  TestFolder Folder;

  StartedGame() { ContentStallSeconds = 3; }  // must be less than the 10 s for which FramesUntil waits for a response
  ~StartedGame() override {
    if (App) {
      for (const std::string& state : Morvent::UIManager::Instance().CurrentStates()) CheckNames(state);
    }
    App.reset();  // before the folder and the server are destroyed
    EXPECT_EQ(_unknownNames, std::set<std::string>());
  }
  void Start() {
    PlayedGame::Start(Folder.Path, Server.Address());
    Engine::Log::Written().Add([](const Engine::LogLine& line) {
      if (line.Text.starts_with("Wrong start order")) ADD_FAILURE() << line.Text;
    });
    Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(
        [this](const std::string& previous, const auto&, int32_t, const auto&) { CheckNames(previous); });
  }

 private:
  void CheckNames(const std::string& state) {
    const bool isEverywhere = state == "HOME" || state == "VADOV";  // AllScreensTest checks these two
    if (!isEverywhere) _unknownNames.merge(UnknownNamesIn(state));
  }
  std::set<std::string> _unknownNames;
};

}  // namespace Quib
