// The rows of a list and small popups: what they show, listen to and wait for when they are shown, hidden and reused.
#include <gtest/gtest.h>

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "tests/support/Leftovers.h"
#include "tests/support/TestScene.h"

namespace {

struct Fighter {
  std::string Name;
  int32_t Level = 0;
};
struct HitMessage {
  int32_t Damage = 0;
};
struct HealMessage {
  int32_t Health = 0;
};

struct FighterRow : Quib::ViewModelOf<Fighter> {
  Quib::PropertyBinding<std::string> Name, Title;
  Quib::PropertyBinding<int32_t> Level;
  Quib::PropertyBinding<bool> IsLoading;
  Quib::PropertyBinding<std::vector<std::string>> Friends;
  bool ClearsFirst = true;
  int32_t Health = 100;

  void Initialize() override { Quib::ListenWhileShown<&FighterRow::HandleHit, &FighterRow::HandleHeal>(this); }
  void OnShow() override {
    ViewModelOf::OnShow();
    if (ClearsFirst) ClearBindings();
    Name = _data ? _data->Name : "nobody";
    if (_data && _data->Level > 9) Title = "champion", Level = _data->Level, Friends = {"everybody"};
  }
  Quib::SharedGuard Request() { return GuardFlag(IsLoading); }

 private:
  void HandleHit(const HitMessage& message) { Health -= message.Damage; }
  void HandleHeal(const HealMessage& message) { Health += message.Health; }
  DESCRIBED(FighterRow)
};
DESCRIBE(FighterRow, Quib::ViewModel, Name, Title, Level, IsLoading, Friends);

struct ForgetfulRow : FighterRow {
  ForgetfulRow() { ClearsFirst = false; }
};

struct RowTest : testing::Test, TestScene {
  FighterRow& LoadRow() {
    Load(R"({ "name": "Row", "FighterRow": {} })");
    App->Frame();
    return Find<FighterRow>("Row");
  }
  FighterRow& Row = LoadRow();
};

TEST_F(RowTest, ARecycledRowShowsNothingOfThePreviousFighter) {
  EXPECT_EQ(Leftovers<ForgetfulRow>(Fighter{"ann", 20}, Fighter{"ben", 3}), "Title Level Friends ");
  EXPECT_EQ(Leftovers<FighterRow>(Fighter{"ann", 20}, Fighter{"ben", 3}), "");
  Row.UpdateIfDirty(std::make_shared<Fighter>("ann"));
  EXPECT_EQ(Row.Name.Value(), "ann");
  Row.UpdateIfDirty("a text");
  EXPECT_EQ(Row.Name.Value(), "nobody");
}

TEST_F(RowTest, ARowOnlyListensWhileItIsVisible) {
  const auto health = [this](int32_t damage, int32_t healed) {
    Morvent::MessageRouter::RaiseMessage(HitMessage{damage});
    Morvent::MessageRouter::RaiseMessage(HealMessage{healed});
    return std::exchange(Row.Health, 100);
  };
  EXPECT_EQ(health(10, 1), 100);
  Row.OnShow();  // it is shown without data, and begins to listen only now
  EXPECT_EQ(health(10, 1), 91);
  Row.UpdateIfDirty(Fighter{"ben"});  // it is shown again without being hidden: it must not listen twice
  EXPECT_EQ(health(10, 1), 91);
  Row.OnHide();
  EXPECT_EQ(health(10, 1), 100);
  Row.OnShow();
  EXPECT_EQ(health(10, 1), 91);
}

TEST_F(RowTest, ARowShowsLoadingUntilTheLastResponse) {
  Quib::SharedGuard first = Row.Request(), second = Row.Request();
  first = nullptr;
  EXPECT_TRUE(Row.IsLoading);
  second = nullptr;
  EXPECT_FALSE(Row.IsLoading);

  first = Row.Request();
  Row.UpdateIfDirty(Fighter{"ben"});
  EXPECT_FALSE(Row.IsLoading);  // the pending request belonged to the previous fighter
  second = Row.Request();
  first = nullptr;
  EXPECT_TRUE(Row.IsLoading);
  Engine::Destroy(&Row.Owner());
  App->Frames(2);
  second = nullptr;  // the response arrives after the row is destroyed
}

TEST_F(RowTest, AFailingLoadingFlagDoesNotCrashTheGame) {
  Quib::SharedGuard wheel = Row.Request();
  Row.IsLoading.OnPropertyChanged.Add([](const Engine::Any&) { throw Engine::Error("broken wheel"); });
  wheel = nullptr;
  EXPECT_NE(Problems().find("broken wheel"), std::string::npos);
}

TEST_F(RowTest, ARowOnlyShowsTheResponseToItsNewestRequest) {
  std::string shown;
  auto ranking = std::make_unique<Quib::LatestResponse>();
  const auto request = [&]() -> Engine::Callback<void(const std::string&)> {
    return ranking->MakeCallback([&shown](const auto& response) { shown += response; });
  };
  const auto gold = request(), silver = request();
  silver("silver ");
  gold("gold ");
  EXPECT_EQ(shown, "silver ");
  ranking->Forget();
  silver("late ");
  const auto bronze = request();
  ranking = nullptr;
  bronze("gone ");
  EXPECT_EQ(shown, "silver ");
}

}  // namespace
