#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"
#include "framework/Locator/Singleton.h"
#include "framework/Locator/SingletonBehaviour.h"

namespace SingletonTestWorld {

class Settings {
 public:
  int Volume = 3;

 private:
  friend class Morvent::Singleton<Settings>;
  Settings() = default;
};
struct Open {};

struct Lamp : Morvent::SingletonBehaviour<Lamp> {
  DESCRIBED(Lamp)
};
DESCRIBE(Lamp, Engine::Component);
struct Overlay : Morvent::SingletonResourceBehaviour<Overlay> {
  void HandleEnable() override { _instance = this; }
  DESCRIBED(Overlay)
};
DESCRIBE(Overlay, Engine::Component);
struct Prices : Morvent::SingletonResourceDataAsset<Prices> {
  DESCRIBED(Prices)
};
DESCRIBE(Prices, Engine::DataAsset);

TEST(SingletonTest, TheOnlyInstanceEndsWithTheApplication) {
  Morvent::AddFramework();
  std::optional<Engine::Application> app(std::in_place);
  Morvent::Singleton<Settings>::Instance().Volume = 5;
  EXPECT_EQ(Morvent::Singleton<Settings>::Instance().Volume, 5);
  app.reset();
  EXPECT_EQ(Morvent::Singleton<Settings>::Instance().Volume, 3);
  for (int i = 0; i < 2; ++i) {
    try {
      Morvent::Singleton<Open>::Instance();
      ADD_FAILURE();
    } catch (const Morvent::SingletonException& error) {
      EXPECT_STREQ(error.what(), "A private or protected constructor is missing for 'Open'.");
    }
  }
}

TEST(SingletonTest, ADestroyedSingletonComponentIsReplaced) {
  Engine::Application app;
  Engine::Ref<Lamp> lamp = Lamp::Instance();
  EXPECT_EQ(lamp->Owner().Name, "SingletonTestWorld::Lamp");
  EXPECT_EQ(&Lamp::Instance(), lamp.Get());
  Engine::Destroy(lamp);
  EXPECT_NE(&Lamp::Instance(), &*lamp);
}

TEST(SingletonTest, AMissingSingletonResourceIsLoggedEachTime) {
  Engine::Application app;
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(Overlay::Instance());
    EXPECT_FALSE(Prices::Instance());
  }
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 4u);
  EXPECT_EQ(lines[2].Text, "[SingletonResourceBehaviour] Could not find resource called Overlay!");
  EXPECT_EQ(lines[3].Text, "[SingletonResourceDataAsset] Could not find resource called Prices!");
  auto& overlay = Engine::SceneObject::Create("overlay").Add<Overlay>();
  EXPECT_EQ(Overlay::Instance(), &overlay);
}

}  // namespace SingletonTestWorld
