#include "framework/Locator/ServiceFactory.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"

namespace LocatorTestWorld {

using Glidan::ServiceFactory;

std::string _story;  // records the calls of the services

struct IClock {
  virtual ~IClock() = default;
  virtual int Now() = 0;
};
struct Clock : Engine::Object, IClock {
  int Now() override { return 7; }
};
struct Facade : Engine::Object, Morvent::IDisposable {
  Facade() { _clock = ServiceFactory::Instance().Resolve<Clock>(); }
  ~Facade() override { _story += "~Facade" + std::to_string(_clock->Now()) + " "; }
  void Dispose() override { _story += "Facade "; }
  Engine::Ref<Clock> _clock;
};
struct Requester : Engine::Object, Morvent::IDisposable {
  void Dispose() override {
    auto& locator = ServiceFactory::Instance();
    _story += "Requester ";
    EXPECT_FALSE(locator.SafeResolve<Facade>());
    EXPECT_TRUE(locator.Resolve<Facade>(true));
    EXPECT_TRUE(locator.Resolve<Facade>());
    EXPECT_TRUE(Engine::Log::Lines().empty());
    EXPECT_TRUE(locator.Resolve<Clock>());
    throw Engine::Error("unwilling");
  }
};
struct Second;
struct First : Engine::Object {
  First() { ServiceFactory::Instance().Resolve<Second>(); }
};
struct Second : Engine::Object {
  Second() {
    if (_isBroken) ServiceFactory::Instance().Resolve<First>();
  }
  static inline bool _isBroken = true;
};
struct Page : Engine::Component, Glidan::IMultiSceneSingleton {
  Engine::Routine HandleNewSceneLoaded() override {
    _story += "scene ";
    co_return;
  }
};

struct LocatorTest : testing::Test {
  LocatorTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
    _story.clear();
  }
  std::optional<Engine::Application> App;
  ServiceFactory& Locator = ServiceFactory::Instance();
};

TEST_F(LocatorTest, AServiceIsCreatedOncePerRequestedType) {
  EXPECT_TRUE(Locator.IsEmpty());
  EXPECT_FALSE(Locator.Resolve<Clock>(true));
  EXPECT_FALSE(Locator.HasInstance<Clock>());
  EXPECT_FALSE(Locator.IsEmpty());
  EXPECT_THROW(Locator.Resolve<IClock>(), Engine::NotSupportedError);
  Locator.RegisterSingleton<IClock, Clock>();
  auto clock = Locator.Resolve<IClock>();
  EXPECT_EQ(clock->Now(), 7);
  EXPECT_EQ(Locator.Resolve<IClock>(), clock);
  EXPECT_NE(Locator.Resolve<Clock>().As<IClock>(), clock);

  auto other = Locator.RegisterSingleton<IClock>(Engine::MakeOwned<Clock>());
  Locator.RegisterSingleton<Clock>(other);
  EXPECT_EQ(Locator.Resolve<Clock>(), other);
  EXPECT_NE(Locator.Resolve<IClock>(), clock);
  EXPECT_TRUE(clock);  // the replaced service can still be used
  Locator.RegisterSingleton<IClock>(nullptr);
  EXPECT_TRUE(Locator.HasInstance<IClock>());
  EXPECT_FALSE(Locator.Resolve<IClock>());
}

TEST_F(LocatorTest, ATransientServiceExistsAsLongAsItIsReferenced) {
  Locator.RegisterTransient<IClock, Clock>();
  auto one = Locator.Resolve<IClock>(true), two = Locator.Resolve<IClock>();
  EXPECT_NE(one, two);
  EXPECT_FALSE(Locator.HasInstance<IClock>());
  Locator.Reset();
  App->Frame();
  EXPECT_EQ(one->Now(), 7);
}

TEST_F(LocatorTest, CircularDependenciesFailAndCanBeRetried) {
  Second::_isBroken = true;
  for (int i = 0; i < 2; ++i) {
    try {
      Locator.Resolve<First>();
      ADD_FAILURE();
    } catch (const Engine::ArgumentError& error) {
      EXPECT_STREQ(error.what(), "[ServiceFactory] Trying to resolve LocatorTestWorld::First recursively");
    }
  }
  EXPECT_FALSE(Locator.HasInstance<Second>());
  Second::_isBroken = false;
  EXPECT_TRUE(Locator.Resolve<First>());
}

TEST_F(LocatorTest, AResetDisposesInOrderInSpiteOfAFailure) {
  auto facade = Locator.Resolve<Facade>();
  Locator.Resolve<Requester>();
  Locator.RegisterSingleton<Morvent::IDisposable>(Locator.RegisterSingleton<Facade>(Engine::MakeOwned<Facade>()));
  Locator.Reset();
  EXPECT_EQ(_story, "Facade Requester Facade ");
  EXPECT_TRUE(Locator.IsEmpty());
  EXPECT_FALSE(facade);
  EXPECT_TRUE(Locator.SafeResolve<Clock>());
  App->Frame();
  EXPECT_EQ(_story, "Facade Requester Facade ~Facade7 ~Facade7 ");
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_NE(lines[0].Text.find("LocatorTestWorld::Requester"), std::string::npos);
}

TEST_F(LocatorTest, AServiceCreatedDuringADisposeIsLoggedAndRemoved) {
  struct Creator : Engine::Object, Morvent::IDisposable {
    void Dispose() override { ServiceFactory::Instance().Resolve<Clock>(); }
  };
  Locator.RegisterSingleton<Creator>(Engine::MakeOwned<Creator>());
  Locator.Reset();
  EXPECT_FALSE(Locator.HasInstance<Clock>());
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0].Text,
            "Trying to resolve service during dispose without onlyExisting parameter. service type: "
            "LocatorTestWorld::Clock");
  EXPECT_EQ(lines[1].Text, "Registered a singleton during a dispose. Registered type: LocatorTestWorld::Clock");
}

TEST_F(LocatorTest, AComponentServiceHasAnObjectAndMaySurviveAReset) {
  Locator.RegisterSingleton<Glidan::IMultiSceneSingleton, Page>();
  auto page = Locator.Resolve<Glidan::IMultiSceneSingleton>().As<Page>();
  EXPECT_EQ(page->Owner().Name, "Glidan::IMultiSceneSingleton (singleton)");
  EXPECT_EQ(_story, "");
  Locator.HandleNewSceneLoaded();
  EXPECT_EQ(_story, "scene ");
  Locator.Reset();
  EXPECT_FALSE(Locator.IsEmpty());
  EXPECT_EQ(Locator.Resolve<Glidan::IMultiSceneSingleton>().As<Page>(), page);
  Engine::DestroyNow(page);
  App->Frame();
  Locator.HandleNewSceneLoaded();
  EXPECT_FALSE(Locator.Resolve<Glidan::IMultiSceneSingleton>());
  Locator.Reset();
}

TEST_F(LocatorTest, AllServicesEndWithTheApplication) {
  Locator.Resolve<Facade>();
  Locator.Resolve<Page>();
  App.reset();
  EXPECT_EQ(_story, "Facade ~Facade7 ");
  App.emplace();
  EXPECT_TRUE(Locator.IsEmpty());
  EXPECT_FALSE(Locator.HasInstance<Page>());
}

}  // namespace LocatorTestWorld
