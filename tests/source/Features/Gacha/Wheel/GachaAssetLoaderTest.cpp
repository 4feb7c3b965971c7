#include "source/Features/Gacha/Wheel/GachaAssetLoader.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

struct Picture : Engine::Object {};
struct Hold {
  std::string Name;
  bool IsFreed = false;
};
using Loader = GachaAssetLoader<Engine::Ref<Picture>, std::shared_ptr<Hold>>;

// Loads end when the test ends them.
struct GachaAssetLoaderTest : testing::Test {
  std::vector<std::pair<std::shared_ptr<Hold>, Loader::Loaded>> Loads;
  std::vector<Engine::Owned<Picture>> Pictures;
  std::string Reported;  // the results of the callbacks, in order: "+" a picture, "-" none
  Loader Assets{{[this](const std::string& name, Loader::Loaded loaded) {
                   Loads.emplace_back(std::make_shared<Hold>(name), std::move(loaded));
                   return Loads.back().first;
                 },
                 [this](const std::shared_ptr<Hold>& hold) {
                   if (hold->Name == "broken") return Engine::Ref<Picture>();
                   Pictures.push_back(Engine::MakeOwned<Picture>());
                   return Engine::Ref<Picture>(Pictures.back().get());
                 },
                 [](const Engine::Ref<Picture>& picture) { picture->EndLife(); },
                 [](const std::shared_ptr<Hold>& hold) { hold->IsFreed = true; }}};

  void Request(const std::string& name) {
    Assets.LoadAsset(name, [this](const Engine::Ref<Picture>& picture) { Reported += picture ? "+" : "-"; });
  }
  void End(size_t load) { Loads[load].second(Loads[load].first); }
  std::string Held() const {
    std::string names;
    for (const auto& [hold, _] : Loads) names += hold->IsFreed ? "" : hold->Name + " ";
    return names;
  }
};

TEST_F(GachaAssetLoaderTest, RequestsForTheSameAssetShareIt) {
  Request("wheel");
  Request("wheel");
  Request("broken");
  for (size_t load : {0, 1, 2}) End(load);
  Request("wheel");
  EXPECT_EQ(Reported, "++-+");
  EXPECT_EQ(Pictures.size(), 1u);
  EXPECT_EQ(Held(), "wheel ");

  Pictures[0]->EndLife();  // another owner destroys the picture
  EXPECT_FALSE(Assets.GetAsset("wheel"));
  EXPECT_EQ(Held(), "");
}

TEST_F(GachaAssetLoaderTest, ReleasedAssetsAreNotDelivered) {
  for (const char* name : {"kept", "old", "late", "kept"}) Request(name);
  End(0);
  End(1);
  Assets.DestroyDisposableObjects("kept");
  End(2);
  End(3);
  EXPECT_EQ(Reported, "++");
  EXPECT_EQ(Held(), "kept ");
  EXPECT_TRUE(Assets.GetAsset("kept"));
  EXPECT_FALSE(Assets.GetAsset("old"));
}

}  // namespace
}  // namespace Quib
