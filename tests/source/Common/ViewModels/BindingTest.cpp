// View models' properties, and the bindings that show them.
#include <gtest/gtest.h>

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

struct Offer {
  std::string Name;
  int32_t Price = 0;
};

struct BaseViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::string> Title;
  Quib::PropertyBinding<int32_t> Count;
  DESCRIBED(BaseViewModel)
};
struct StallViewModel : BaseViewModel {
  Quib::PropertyBinding<std::vector<Offer>> Offers;
  Quib::PropertyBinding<std::shared_ptr<Offer>> Best;
  Quib::PropertyBinding<Engine::Color> Tint;
  Quib::PropertyBinding<Engine::Ref<Engine::SceneObject>> Shown;
  float _fadeTime = 0.5f;
  DESCRIBED(StallViewModel)
};
struct PageViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::string> Page;
  DESCRIBED(PageViewModel)
};
DESCRIBE(BaseViewModel, Quib::ViewModel, Title, Count);
DESCRIBE(StallViewModel, BaseViewModel, Offers, Best, Tint, Shown, _fadeTime);
DESCRIBE(PageViewModel, Quib::ViewModel, Page);

struct NotingBinding : Quib::Binding {
  std::string Seen;
  int32_t Creations = 0;
  void HandleCreation() override { ++Creations; }
  void SetValue(const Engine::Any& value) override { Seen += (value.IsNone() ? "none" : value.ToText()) + " "; }
  std::string TakeSeen() { return std::exchange(Seen, {}); }
  DESCRIBED(NotingBinding)
};
struct ObservedNotingBinding : Quib::ObservedBinding<NotingBinding> {
  DESCRIBED(ObservedNotingBinding)
};
DESCRIBE(NotingBinding, Quib::Binding);
DESCRIBE(ObservedNotingBinding, NotingBinding);

struct BindingTest : testing::Test, TestScene {};

TEST(PropertyBindingTest, EachAssignmentNotifiesListeners) {
  StallViewModel shop;
  std::string seen;
  const auto listen = [&seen](const char* name) {
    return [&seen, name](const Engine::Any& value) {
      seen += std::string(name) + "=" + (value.IsNone() ? "none" : value.ToText()) + " ";
    };
  };
  shop.Title.OnPropertyChanged.Add(listen("title"));
  shop.Count.OnPropertyChanged.Add(listen("count"));
  const std::string text = "Sale";
  shop.Title = text;
  shop.Title = "Sale";
  shop.Title.ForceBindingNotification();
  shop.Count = shop.Count + 2;
  shop.Title = {};
  EXPECT_EQ(seen, "title=Sale title=Sale title=Sale count=2 title=none ");
  EXPECT_TRUE(shop.Title == "" && shop.Count == 2);

  BaseViewModel other;
  other.Title = "Other";
  shop.Title = other.Title;  // copies only the value: the two properties aren't connected
  shop.Title = "Mine";
  EXPECT_EQ(other.Title.Value(), "Other");
}

TEST(PropertyBindingTest, ListenersKeepTheirValues) {
  StallViewModel shop;
  std::vector<Engine::Any> seen;
  shop.Offers.OnPropertyChanged.Add([&seen](const Engine::Any& value) { seen.push_back(value); });
  shop.Offers = {{"Sail", 5}};
  shop.Offers = {{"Rum", 1}, {"Map", 9}};
  shop.Offers.Edit().push_back({"Hook", 3});
  ASSERT_EQ(seen.size(), 2u);
  EXPECT_EQ(seen[0].Get<std::vector<Offer>>()[0].Name, "Sail");
  EXPECT_EQ(seen[1].Count(), 3u);  // the list was changed in place after the listener was called

  shop.Best.OnPropertyChanged.Add([&seen](const Engine::Any& value) { seen.push_back(value); });
  shop.Best = std::make_shared<Offer>(Offer{"Sail", 5});
  EXPECT_EQ(seen.back().As<Offer>()->Price, 5);
  EXPECT_EQ(shop.Best->Price, 5);
  shop.Best = nullptr;
  EXPECT_TRUE(seen.back().IsNone());
}

TEST(PropertyBindingTest, ListenersCanChangeDuringANotification) {
  StallViewModel shop;
  std::string seen;
  const Quib::PropertyListener late = [&seen](const Engine::Any& value) { seen += "late" + value.ToText() + " "; };
  shop.Title.OnPropertyChanged.Add([&](const Engine::Any& value) {
    const auto* text = value.As<std::string>();
    if (*text != "a") return;
    shop.Title.OnPropertyChanged.Add(late);
    shop.Title = "a longer text than any that fits into a string itself";
    shop.Title.OnPropertyChanged.Remove(late);
    seen += *text + " ";  // the value of this call is still the same
  });
  shop.Title = "a";
  EXPECT_EQ(seen, "latea longer text than any that fits into a string itself a ");
}

TEST_F(BindingTest, ABindingUsesTheNearestPropertyOfItsName) {
  Load(R"({ "name": "Shop", "StallViewModel": {}, "children": [
    { "name": "Outer", "NotingBinding": { "_bindingProperty": "Page" } },
    { "name": "Inner", "PageViewModel": {}, "BaseViewModel": {}, "children": [
      { "name": "Near", "NotingBinding": { "_bindingProperty": "Title" } },
      { "name": "Far", "NotingBinding": { "_bindingProperty": "Tint" } },
      { "name": "Field", "NotingBinding": { "_bindingProperty": "_fadeTime" } },
      { "name": "Wrong", "NotingBinding": { "_bindingProperty": "title" } } ] } ] })");
  App->Frame();
  EXPECT_EQ(Find<NotingBinding>("Near").TakeSeen(), "none ");  // a binding gets the current value when it starts
  Find<StallViewModel>("Shop").Title = "outer";
  Find<BaseViewModel>("Inner").Title = "inner";
  EXPECT_EQ(Find<NotingBinding>("Near").Seen, "inner ");
  EXPECT_NE(Find<NotingBinding>("Far").Seen, "");
  for (const char* name : {"Outer", "Field", "Wrong"}) EXPECT_EQ(Find<NotingBinding>(name).Seen, "") << name;

  Object("Outer").SetActive(false);
  Object("Outer").Add<PageViewModel>().Page = "3";
  Object("Outer").SetActive(true);  // when it is enabled, it looks for its property again
  EXPECT_EQ(Find<NotingBinding>("Outer").Seen, "3 ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(BindingTest, AHiddenObjectIsUpToDateWhenShownAgain) {
  Load(R"({ "name": "Shop", "StallViewModel": {}, "children": [
    { "name": "Shown", "NotingBinding": { "_bindingProperty": "Title" } },
    { "name": "Never", "active": false, "NotingBinding": { "_bindingProperty": "Title" } },
    { "name": "Woken", "active": false, "ObservedNotingBinding": { "_bindingProperty": "Title" } } ] })");
  App->Frame();
  auto& shop = Find<StallViewModel>("Shop");
  shop.Title = "one";
  Object("Shown").SetActive(false);
  shop.Title = "two";
  EXPECT_EQ(Find<NotingBinding>("Shown").TakeSeen(), "none one two ");
  EXPECT_EQ(Find<NotingBinding>("Woken").TakeSeen(), "none one two ");
  EXPECT_EQ(Find<NotingBinding>("Never").TakeSeen(), "");
  for (const char* name : {"Shown", "Woken", "Never"}) Object(name).SetActive(true);
  EXPECT_EQ(Find<NotingBinding>("Shown").Seen + Find<NotingBinding>("Woken").Seen, "");
  EXPECT_EQ(Find<NotingBinding>("Never").TakeSeen(), "two ");
  EXPECT_EQ(Find<NotingBinding>("Woken").Creations, 2);

  Find<ObservedNotingBinding>("Woken").SetUIActive(false);
  Find<ObservedNotingBinding>("Woken").SetUIActive(true);
  shop.Title = "three";
  EXPECT_EQ(Find<NotingBinding>("Woken").Seen, "");
}

TEST_F(BindingTest, BindingsAndViewModelsCanBeDestroyedInAnyOrder) {
  Load(R"({ "name": "Shop", "StallViewModel": {}, "children": [
    { "name": "First", "ObservedNotingBinding": { "_bindingProperty": "Title" } },
    { "name": "Second", "active": false, "ObservedNotingBinding": { "_bindingProperty": "Title" } } ] })");
  App->Frame();
  auto& shop = Find<StallViewModel>("Shop");
  auto& second = Object("Second");
  Engine::Destroy(Object("First"));
  shop.Title = "still there";
  App->Frame();
  EXPECT_EQ(shop.Title.OnPropertyChanged.Count(), 1u);
  second.SetParent(nullptr);  // outlives its view model
  Engine::Destroy(Object("Shop"));
  App->Frames(2);
  second.SetActive(true);
  Engine::Destroy(second);
  App->Frames(2);
  EXPECT_EQ(Problems(), "");
}

}  // namespace
