#include <gtest/gtest.h>

#include "framework/UI/UIManager.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServerCountdown.h"
#include "tests/support/Leftovers.h"
#include "tests/support/TestScene.h"

namespace Quib {

struct HitMessage {
  int32_t Damage = 0;
};
struct HealMessage {
  int32_t Health = 0;
};
struct Fighter {
  std::string Name;
};

class GroundRow : public ViewModelOf<Fighter> {
 public:
  PropertyBinding<std::string> Name;
  int32_t Health = 100;
  void Initialize() override { ListenWhileShown<&GroundRow::Hit, &GroundRow::Heal>(this); }
  void OnShow() override {
    ViewModelOf::OnShow();
    Name = _data ? _data->Name : "nobody";
  }

 private:
  void Hit(const HitMessage& m) { Health -= m.Damage; }
  void Heal(const HealMessage& m) { Health += m.Health; }
  DESCRIBED(GroundRow)
};
DESCRIBE(GroundRow, ViewModel, Name);

class ForgetfulRow : public ViewModelOf<Fighter> {
 public:
  PropertyBinding<std::string> Name, Title;
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> IsLoading;
  Held Load() { return WhileHeld(IsLoading); }
  static inline bool ClearsAll = false;
  void OnShow() override {
    ViewModelOf::OnShow();
    if (ClearsAll) ClearBindings();
    Name = _data->Name;
    if (_data->Name == "ann") Title = "queen", Level = 3;
  }
  DESCRIBED(ForgetfulRow)
};
DESCRIBE(ForgetfulRow, ViewModel, Name, Title, Level);

struct GroundTest : testing::Test, TestScene {};

TEST_F(GroundTest, WhileHeld) {
  Load(R"({ "name": "x" })");
  App->Frames(2);
  auto& object = Engine::SceneObject::Create("row");
  auto& row = object.Add<ForgetfulRow>();
  {
    Held a = row.Load();
    Engine::Callback<void()> call = [b = row.Load()] {};
    a = nullptr;
    EXPECT_TRUE(row.IsLoading.Value());
  }
  EXPECT_FALSE(row.IsLoading.Value());
  Held late = row.Load();
  Engine::Destroy(&object);
  App->Frames(2);
  late = nullptr;
}

TEST_F(GroundTest, Leftovers) {
  Load(R"({ "name": "x" })");
  App->Frames(2);
  EXPECT_EQ(Leftovers<ForgetfulRow>(Fighter{"ann"}, Fighter{"ben"}), "Title Level ");
  ForgetfulRow::ClearsAll = true;
  EXPECT_EQ(Leftovers<ForgetfulRow>(Fighter{"ann"}, Fighter{"ben"}), "");
}

TEST_F(GroundTest, RowHearsWhileShown) {
  Load(R"({ "name": "row", "GroundRow": {} })");
  App->Frames(2);
  GroundRow* row = &Find<GroundRow>("row");
  using Morvent::MessageRouter;
  MessageRouter::RaiseMessage(HitMessage{5});
  EXPECT_EQ(row->Health, 100);
  row->SetData(std::make_shared<Fighter>(Fighter{"ann"}));
  row->OnShow();
  row->UpdateIfDirty(Fighter{"ben"});
  EXPECT_EQ(row->Name.Value(), "ben");
  MessageRouter::RaiseMessage(HitMessage{5});
  MessageRouter::RaiseMessage(HealMessage{1});
  EXPECT_EQ(row->Health, 96);
  row->OnHide();
  MessageRouter::RaiseMessage(HitMessage{5});
  EXPECT_EQ(row->Health, 96);
  row->UpdateIfDirty(3);
  EXPECT_EQ(row->Name.Value(), "nobody");
}

TEST_F(GroundTest, LockAndOthers) {
  Load(R"({ "name": "x" })");
  App->Frames(1);
  auto& ui = Morvent::UIManager::Instance();
  for (const char* s : {"BLOCKER", "BLOCKER_LOADING"}) ui.RegisterState(6, s);
  for (const char* s : {"LOADING_ZIPPLET", "FORCE_UPDATE"}) ui.RegisterState(8, s);
  {
    auto a = UIManagerUtils::Lock();
    EXPECT_EQ(ui.CurrentStates().size(), 2);
    auto b = UIManagerUtils::Lock(true);
    a = nullptr;
    EXPECT_TRUE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING"));
  }
  EXPECT_TRUE(ui.CurrentStates().empty());
  ui.ChangeState("FORCE_UPDATE");
  {
    auto a = UIManagerUtils::Lock();
    EXPECT_TRUE(UIManagerUtils::IsAtUIState("FORCE_UPDATE"));
  }
  EXPECT_TRUE(UIManagerUtils::IsAtUIState("FORCE_UPDATE"));

  std::string heard;
  auto newest = std::make_unique<NewestAnswer>();
  Engine::Callback<void(const std::string&)> first = newest->Only([&](const std::string& t) { heard += t; });
  Engine::Callback<void(const std::string&)> second = newest->Only([&](const auto& t) { heard += t; });
  second("b");
  first("a");
  second("c");
  EXPECT_EQ(heard, "bc");
  newest = nullptr;
  second("d");
  EXPECT_EQ(heard, "bc");
}

}  // namespace Quib
