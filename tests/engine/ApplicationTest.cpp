#include "engine/Application.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <future>
#include <thread>

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Component.h"
#include "tests/support/TestFolder.h"

namespace {

std::string _steps;

TEST(Application, EachApplicationRunsItsStartAndEndSteps) {
  Engine::Application::AtStart(Engine::StartPhase::Initialisation, [] { _steps += "i"; });
  Engine::Application::AtStart(Engine::StartPhase::Reset, [] { _steps += "r"; });
  Engine::Application::AtStart(Engine::StartPhase::Reset, [] { throw std::runtime_error("no"); });
  Engine::Application::AtStart(Engine::StartPhase::Registration, [] { _steps += "g"; });
  Engine::Application::AtEnd([] { _steps += "1"; });
  Engine::Application::AtEnd([] { _steps += "2"; });
  {
    Engine::Application app;
    EXPECT_EQ(_steps, "");
    app.Start();
    EXPECT_EQ(_steps, "rgi");
    EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  }
  EXPECT_EQ(_steps, "rgi21");
}

// Loading the window's libraries takes longer than most tests.
TEST(Application, OnlyAVisibleGameLoadsTheWindowLibrary) {
  auto isLoaded = [] {
    std::ifstream libraries("/proc/self/maps");
    return std::string(std::istreambuf_iterator(libraries), {}).find("libSDL2") != std::string::npos;
  };
  unsetenv("PICTURES");
  for (const bool hasDisplay : {false, true}) {
    hasDisplay ? setenv("DISPLAY", ":0", 1) : unsetenv("DISPLAY");
    const Engine::Application app({.IsHeadless = hasDisplay});
    EXPECT_FALSE(isLoaded());
  }
  const TestFolder folder;
  setenv("PICTURES", folder.Path.c_str(), 1);
  const Engine::Application app;
  EXPECT_TRUE(isLoaded());
  unsetenv("PICTURES");
}

TEST(Application, TheStartFailsIfNoDataCanBeStored) {
  const TestFolder folder;
  const std::string file = folder.Write("file", "");
  setenv("TMPDIR", (folder.Path + "/missing").c_str(), 1);
  for (const std::string& data : {std::string("/proc/none"), std::string("/sys"), file, std::string()}) {
    EXPECT_THROW(Engine::Application({.Data = data}), Engine::FileError) << data;
  }
  unsetenv("TMPDIR");
  const Engine::Application another;  // after the failed starts, a valid one must still succeed
}

TEST(Application, ASecondApplicationStartsWithoutOldState) {
  static int32_t gone = 0;
  struct Counter : Engine::Component {
    void HandleDestruction() override { ++gone; }
  };
  std::string data;
  {
    Engine::Application app;
    app.Start();
    Engine::SceneObject::Create("x").Add<Counter>();
    Engine::Time::SetScale(3);
    Engine::Device().Language = "French";
    data = Engine::Device().DataFolder;
    EXPECT_TRUE(std::filesystem::exists(data));
    app.Frames(2);
  }
  EXPECT_EQ(gone, 1);
  EXPECT_FALSE(std::filesystem::exists(data));
  Engine::Application app;
  EXPECT_EQ(Engine::Time::Frame(), 0);
  EXPECT_EQ(Engine::Time::Scale(), 1);
  EXPECT_EQ(Engine::Device().Language, "English");
}

TEST(Application, AnInstallationKeepsItsOwnPrivateId) {
  const TestFolder here, there;
  const auto idIn = [](const std::string& folder) {
    const Engine::Application app({.Data = folder});
    return Engine::Device().UniqueId;
  };
  const std::string id = idIn(here.Path);
  EXPECT_EQ(id.size(), 36u);
  using std::filesystem::perms;
  const std::string file = here.Path + "/device";
  EXPECT_EQ(std::filesystem::status(file).permissions(), perms(0600));
  std::filesystem::permissions(file, perms(0644));
  EXPECT_EQ(idIn(here.Path), id);
  EXPECT_EQ(std::filesystem::status(file).permissions(), perms(0600));
  EXPECT_NE(idIn(there.Path), id);
  EXPECT_NE(idIn(""), idIn(""));

  for (const std::string& broken :
       {std::string(), std::string(36, '\0'), std::string("\"}, {"), std::string(1000, 'a')}) {
    here.Write("device", broken);
    const std::string another = idIn(here.Path);
    EXPECT_EQ(another.size(), 36u) << broken;
    EXPECT_EQ(idIn(here.Path), another);
  }
}

TEST(Application, TheLanguageOfThePlayerIsDetected) {
  for (const auto& [locale, language, region] : {std::tuple("pt_BR.UTF-8", "Portuguese", "BR"),
                                                 {"de_DE@euro", "German", "DE"},
                                                 {"fr", "French", ""},
                                                 {"sv_SE.UTF-8", "Swedish", "SE"},
                                                 {"zh_CN.UTF-8", "ChineseSimplified", "CN"},
                                                 {"zh_TW.UTF-8", "ChineseTraditional", "TW"},
                                                 {"C.UTF-8", "English", ""},
                                                 {"xx_YY", "English", "YY"}}) {
    setenv("LC_ALL", locale, 1);
    const Engine::Application app;
    EXPECT_EQ(Engine::Device().Language, language) << locale;
    EXPECT_EQ(Engine::Device().Region, region) << locale;
  }
}

TEST(Application, FocusAndPauseAreReportedOnlyWhenTheyChange) {
  static std::string reported;
  struct Listener : Engine::Component {
    void HandleFocus(bool hasFocus) override { reported += hasFocus ? "F" : "f"; }
    void HandlePause(bool isPaused) override { reported += isPaused ? "P" : "p"; }
    void HandleQuit() override { reported += "q"; }
  };
  {
    Engine::Application app;
    app.Start();
    Engine::SceneObject::Create("x").Add<Listener>();
    Engine::Application::SetFocus(true);
    Engine::Application::SetFocus(false);
    Engine::Application::SetFocus(false);
    Engine::Application::SetPause(true);
  }
  EXPECT_EQ(reported, "fPq");
}

TEST(Application, TheLogNamesTheCallThatFailed) {
  struct Failing : Engine::Component {
    void HandlePause(bool) override { Fail(); }
    void Fail() { throw Engine::ArgumentError("broken"); }
    void Request() {
      const Engine::Operation<bool> operation;
      operation.WhenDone(Engine::Bind(this, [this](bool) { Fail(); }));
      Engine::Operation(operation).Finish(true);
    }
  };
  Engine::Application app;
  app.Start();
  auto& failing = Engine::SceneObject::Create("x").Add<Failing>();
  app.Frame();
  failing.Request();
  failing.CallLater(0, Engine::Bind<&Failing::Fail>(&failing));
  Engine::RunOnMainThread(Engine::Bind<&Failing::Fail>(&failing), true);
  app.Frame();
  Engine::Application::SetPause(true);
  std::vector<std::string> lines;
  for (const Engine::LogLine& line : Engine::Log::Lines()) lines.push_back(line.Text);
  const std::string why = " failed: ArgumentError: broken";
  EXPECT_EQ(lines, (std::vector<std::string>{"Failing.Fail" + why, "Failing.Request" + why, "Failing.Fail" + why,
                                             "Failing.HandlePause" + why}));
}

TEST(Application, PreferencesAreSavedOnPause) {
  TestFolder folder;
  Engine::Application app({.Data = folder.Path});
  app.Start();
  Engine::Preferences::Plain().SetInt("level", 3);
  Engine::Application::SetPause(true);
  EXPECT_NE(Engine::Files::ReadText(folder.Path + "/preferences.json").find("level"), std::string::npos);
}

TEST(Application, TheClockWaitsForBackgroundWork) {
  Engine::Application app;
  app.Start();
  auto operation = Engine::RunInBackground([] {
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    return true;
  });
  EXPECT_TRUE(app.FramesUntil([&] { return operation.IsDone(); }, 5));
  EXPECT_LE(Engine::Time::Now(), 0.1);
  EXPECT_FALSE(app.FramesUntil([] { return false; }, 5));
}

TEST(Application, TheApplicationEndsAfterItsBackgroundWork) {
  static std::atomic<bool> hasEnded = false;
  static std::promise<void> hasBegun;
  std::string data;
  {
    Engine::Application app;
    data = Engine::Device().DataFolder;
    Engine::RunOnWorker([data] {
      hasBegun.set_value();
      std::this_thread::sleep_for(std::chrono::milliseconds(30));
      Engine::Files::Write(data + "/late", "x");
      Engine::RunOnWorker([] { ADD_FAILURE(); });
      hasEnded = true;
    });
    hasBegun.get_future().wait();
  }
  EXPECT_TRUE(hasEnded);
  EXPECT_FALSE(std::filesystem::exists(data));
  // No frame will run this call any more. It must be destroyed, so that a thread that waits for it continues.
  auto posted = std::make_shared<bool>();
  std::thread([posted] { Engine::RunOnMainThread([posted] {}); }).join();
  EXPECT_EQ(posted.use_count(), 1);
}

TEST(Application, AStartDeletesUnfinishedFilesOfAKilledGame) {
  TestFolder folder;
  folder.Write("data/bundles/a", "whole");
  folder.Write("data/bundles/b.0123abcd.part", "ha");
  folder.Write("data/texts.0123abcd.part/en.csv", "ha");
  Engine::Application app({.Data = folder.Path});
  EXPECT_TRUE(std::filesystem::exists(folder.Path + "/data/bundles/a"));
  EXPECT_FALSE(std::filesystem::exists(folder.Path + "/data/bundles/b.0123abcd.part"));
  EXPECT_FALSE(std::filesystem::exists(folder.Path + "/data/texts.0123abcd.part"));
}

}  // namespace
