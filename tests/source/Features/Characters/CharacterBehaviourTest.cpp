// The behaviour of characters at home: a file for each, loaded on request.
#include "source/Features/Characters/CharacterCityBuilderBehavior.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

TEST(CharacterBehaviourTest, OneLoadServesAllRequestsAndMissingFilesFailAtOnce) {
  BundleDevice device;
  // Each service is handed to the ones declared after it, so this order also makes the users go
  // before what they use when the test ends.
  ClientServices services;
  FeatureItemService features(services);
  FixedCampaignModelsService campaigns(services);
  GameItemService catalogue(services, features, campaigns);
  InventoryService inventory(services, features, catalogue);
  GameItemFacade catalogueFacade(catalogue);
  InventoryFacade inventoryFacade(inventory, catalogueFacade, features);
  CharacterFacade characters(catalogueFacade, inventoryFacade, {}, {}, {}, {}, {}, {});

  const std::string file = "Assets/data/character_configurations/ember.asset";
  device.Folder.Write(file, R"({ "type": "CharacterCityBuilderBehavior", "_itemId": "ember",
    "_characterBehavior": { "_walkSpeed": 2.5, "_idleBehavior": [{ "Behavior": "GoIdle", "Weight": 3 }] } })");
  // The bundle is named after the file's path without "Assets/" and the extension; it has to be
  // added before the device starts.
  device.AddFile("data/character_configurations/ember", {file});
  device.Start();

  std::string received;
  auto sendRequest = [&](const std::string& name, const std::string& who) {
    characters.GetCharacterConfig(name, name, who, [&](const auto& config, const Engine::Any& context) {
      // Each answer adds two spaces, one after the context and one after the speed, so six spaces
      // below mean that all three requests were answered.
      received += context.ToText() + " " + Engine::Format("{0}", characters.GetCharacterWalkSpeed(config)) + " ";
    });
  };
  sendRequest("ember", "first"), sendRequest("ember", "second"), sendRequest("nobody", "third");
  // No callback runs inside the call while the file isn't loaded, not even for the unknown
  // character.
  EXPECT_EQ(received, "");
  ASSERT_TRUE(device.App.FramesUntil([&] { return std::ranges::count(received, ' ') == 6; })) << received;
  // The two requests for the same file are answered together and in order. The third may come
  // before or after them, so it is searched for separately.
  EXPECT_NE(received.find("first 2.5 second 2.5 "), std::string::npos) << received;
  // A character without a configuration walks at speed 1.
  EXPECT_NE(received.find("third 1 "), std::string::npos) << received;
  received.clear();
  sendRequest("ember", "last");
  // Once the file is loaded, the answer comes within the call itself, without another frame.
  EXPECT_EQ(received, "last 2.5 ");
}

}  // namespace
}  // namespace Quib
