#include "source/Common/Util/AutomaticClockHelper.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/BaseLocaleImpl.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "source/Common/Localization/LocalizationService.h"

using namespace Quib;

namespace {
struct ShortTexts : BaseLocaleImpl {
  const LanguageConfig& CurrentLanguage() const override { return LanguageConfig::English; }
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const override {
    if (key == "ui_timer_seconds") return "s";
    if (key == "ui_spaced_minutes_seconds") return "{0}m {1}s";
    if (key == "ui_spaced_hours_minutes") return "{0}h {1}m";
    return "?";
  }
  bool HasLocalizedString(std::string_view) const override { return true; }
};

struct AutomaticClockHelperTest : testing::Test, Engine::Object {
  AutomaticClockHelperTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
    Glidan::ServiceFactory::Instance().RegisterSingleton<LocalizationService>(
        Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<ShortTexts>()));
  }
  void HandleEnded() { Texts += "end "; }
  void HandleText(const std::string& text) { Texts += text + " "; }
  std::string Shown() { return std::exchange(Texts, ""); }

  std::optional<Engine::Application> App;
  PropertyBinding<std::string> Text;
  std::string Texts;
};
}  // namespace

TEST_F(AutomaticClockHelperTest, WakesWhenTheTextChanges) {
  AutomaticClockHelper clock(&Text, Engine::Bind<&AutomaticClockHelperTest::HandleText>(this),
                             Engine::Bind<&AutomaticClockHelperTest::HandleEnded>(this), "in {0}");
  clock.SetRemainingTime(4000);
  clock.Start();
  App->Frames(82, 0.5f);
  EXPECT_EQ(Shown(), "in 1h 6m ");
  App->Frame(0.5f);  // 41 seconds and a bit
  EXPECT_EQ(Shown(), "in 1h 5m ");
  clock.SetRemainingTime(1.8f);
  App->Frames(4, 0.75f);
  EXPECT_EQ(Shown(), "in 2s in 1s in 00s end ");
  App->Frames(9, 0.75f);
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(Text, "in 00s");
}

TEST_F(AutomaticClockHelperTest, StartsOnlyWithTimeLeft) {
  auto clock = std::make_shared<AutomaticClockHelper>(Text, Engine::Bind<&AutomaticClockHelperTest::HandleEnded>(this));
  clock->SetRemainingTime(-3);
  clock->Start();
  EXPECT_EQ(Shown(), "");
  clock->Start(true);
  EXPECT_EQ(Shown(), "end ");
  clock->SetRemainingTime(100);
  clock->Start();
  clock->Stop();
  App->Frames(9, 1);
  EXPECT_EQ(clock->GetRemainingTime(), 100);
  auto other = clock;
  AutomaticClockHelper::Clear(clock);
  EXPECT_EQ(clock, nullptr);
  other->SetRemainingTime(5);
  other->Start();
  App->Frames(9, 1);
  EXPECT_EQ(Text, "1m 40s");
}

TEST_F(AutomaticClockHelperTest, MayBeLetGoByWhomeverItTells) {
  std::shared_ptr<AutomaticClockHelper> clock;
  auto letGo = [&](const std::string& text) {
    Texts += text;
    if (text == "1s") clock = nullptr;
  };
  clock = std::make_shared<AutomaticClockHelper>(AutomaticClockHelper::TextCallback(letGo));
  clock->SetRemainingTime(2);
  clock->Start();
  App->Frames(9, 0.75f);
  EXPECT_EQ(Shown(), "2s1s");
}
