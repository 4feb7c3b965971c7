#include "source/Game/Catalogue/FeatureItemService.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

struct Received : Engine::Object {
  std::string Unlocked;
  void Receive(const FeatureUnlockedMessage& message) { Unlocked += Engine::EnumName(message.Feature) + " "; }
};

TEST(FeatureItemServiceTest, EachFeatureIsAnnouncedOnce) {
  Engine::Application app;
  Morvent::AddFramework();
  app.Start();
  ClientServices services;
  FeatureItemService features(services);
  Received received;
  Morvent::MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&Received::Receive>(&received));
  InventoryItemsMessage message;
  for (auto type : {EPlayerItemType::BankUnlocker, EPlayerItemType::Currency, EPlayerItemType::BankUnlocker,
                    EPlayerItemType::IdleMissionUnlocker}) {
    message.Items.push_back(std::make_shared<PlayerItem>("1", "1", type, 0));
  }
  EXPECT_FALSE(features.IsPlayerFeatureAvailable(PlayerFeatureType::Bank));
  features.UpdatePlayerFeatures(message);
  features.UpdatePlayerFeatures(message);
  EXPECT_EQ(received.Unlocked, "BankUnlocker IdleMissionUnlocker ");
  EXPECT_TRUE(features.IsPlayerFeatureAvailable(PlayerFeatureType::Bank));
  EXPECT_FALSE(features.IsPlayerFeatureAvailable(PlayerFeatureType::Alliance));
  EXPECT_FALSE(features.IsPlayerFeatureAvailable(PlayerFeatureType::Invalid));
  EXPECT_EQ(FeatureItemService::GetFeatureTypeFromPlayerItemType(EPlayerItemType::ArenaUnlocker),
            PlayerFeatureType::ArenaTournaments);
  EXPECT_THROW(FeatureItemService::GetFeatureTypeFromPlayerItemType(EPlayerItemType::Currency), Engine::ArgumentError);
}

}  // namespace Quib
