#include "source/Common/ViewModels/EntityViewModel.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace {

using Hero = std::shared_ptr<std::string>;

struct HeroViewModel : Quib::EntityViewModel<Hero> {
  bool TryToGetData(const Engine::Any& data, Hero& result) override {
    result = data.TryShare<std::string>();
    return bool(result);
  }
  void OnShow() override { Shown += Owner().Name; }
  static inline std::string Shown;
  DESCRIBED(HeroViewModel)
};
DESCRIBE(HeroViewModel, Quib::InitializableViewModel, HasData);

struct PortraitViewModel : Quib::ComponentViewModel<Hero, HeroViewModel> {
  void Initialize() override { Seen = "ready"; }
  void HandleSetData(const Hero& hero) override { Seen += hero ? " " + *hero : " nobody"; }
  std::string Seen;
  DESCRIBED(PortraitViewModel)
};
DESCRIBE(PortraitViewModel, Quib::InitializableViewModel, _entityViewModel);

struct EntityViewModelTest : testing::Test, TestScene {};

TEST_F(EntityViewModelTest, PartsFollowTheirEntitysData) {
  Load(R"({ "name": "Card", "HeroViewModel": {}, "PortraitViewModel": {}, "children": [
      { "name": "Late", "active": false, "PortraitViewModel": { "_entityViewModel": "#Card" } } ] })");
  App->Frame();
  auto& hero = Find<HeroViewModel>("Card");
  hero.SetData("Ayla");
  EXPECT_TRUE(hero.HasData.Value());
  hero.SetData(5);  // isn't a hero's data, so the last hero stays
  Object("Late").SetActive(true);
  hero.SetData({});
  EXPECT_FALSE(hero.HasData.Value());
  EXPECT_EQ(Find<PortraitViewModel>("Card").Seen, "ready nobody Ayla nobody");
  EXPECT_EQ(Find<PortraitViewModel>("Late").Seen, "ready Ayla nobody");
  Engine::Destroy(Object("Late"));
  hero.SetData("Bo");
  App->Frame();
  EXPECT_EQ(Problems(), "");
}

TEST_F(EntityViewModelTest, AProxyForwardsEverything) {
  Load(R"({ "name": "All", "EntityProxy": { "_entityViewModels": ["#b", "#a", "#c"] }, "children": [
      { "name": "a", "HeroViewModel": {} }, { "name": "b", "HeroViewModel": {} }, { "name": "c", "HeroViewModel": {} } ] })");
  App->Frame();
  auto& proxy = Find<Quib::ViewModel>("All");
  proxy.OnShowEvent.Add([] { HeroViewModel::Shown += "itself"; });
  proxy.SetData("Ayla");
  proxy.OnShow();
  EXPECT_EQ(HeroViewModel::Shown, "bac");
  EXPECT_EQ(*Find<HeroViewModel>("c").Data(), "Ayla");
}

}  // namespace
