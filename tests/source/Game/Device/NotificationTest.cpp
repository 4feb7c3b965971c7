#include "engine/device/Bridge.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/assets.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GILocalNotification.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Device/NotificationManager.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/StartedSdk.h"

namespace Quib {
namespace {

using Category = Client::TELocalNotificationCategory;

struct Clock : GlobalTimeFacade {
  int64_t Now = 1'000'000;
  int64_t ServerTime() const override { return Now; }
};

struct Catalogue : GameItemFacade {
  Catalogue() : GameItemFacade({}) {}
  List<GIModel> Notifications, Contents;
  const List<GIModel>& GetGameItemsByType(GameItemType) const override { return Notifications; }
  std::shared_ptr<GIModel> GetModelById(const std::string& id, GameItemType) const override {
    const auto found = std::ranges::find(Contents, id, [](const auto& content) { return content->Id(); });
    return found == Contents.end() ? nullptr : *found;
  }
  void Add(Category category, int32_t priority, const std::string& text) {
    Client::TNotificationContent content;
    content.Id = text;
    content.LocalizationKeysMap["DESCRIPTION"] = text;
    Contents.push_back(MakeItem<GINotificationContent>(content));
    Client::TLocalNotification notification;
    notification.Category = category;
    notification.Priority = priority;
    notification.DeepLink = "fablorn://bank";
    notification.NotificationConfigList = std::vector<std::string>{text, "other"};
    Notifications.push_back(MakeItem<GILocalNotification>(notification));
  }
};

struct NotificationTest : Kestrix::StartedSdk {
  Clock* Time = nullptr;
  Catalogue* Items = nullptr;
  Engine::Ref<MobileFacade> Device;

  void SetUp() override {
    Morvent::AddFramework();
    Start();
    LocalizationService::ShowLocalizationKeysOnly = true;  // a key is its own text
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.Resolve<LocalizationService>();
    Time = locator.RegisterSingleton<GlobalTimeFacade>(Engine::MakeOwned<Clock>()).Get();
    Items = locator.RegisterSingleton<GameItemFacade>(Engine::MakeOwned<Catalogue>()).Get();
    Items->Add(Category::CRATE_OPEN, 3, "never");
    Items->Add(Category::CRATE_OPEN, 1, "Your {0} is open");
    Items->Add(Category::LAPSED, 1, "Come back");
    Device = locator.Resolve<MobileFacade>();
    Device->EnableNotificationForTheFirstTime();
  }
  // The notifications that the device will show if the game goes to the background now.
  std::string AfterPause() {
    const std::string proxy = "com.kestrix.notification.engine.NotificationEngineProxy.";
    Engine::Application::SetPause(true);
    std::string shown;
    for (const auto& call : Engine::Bridge::Calls(proxy)) {
      if (call.Name == proxy + "clearLocalNotifications") shown.clear();
      if (call.Name != proxy + "scheduleLocalNotification") continue;
      shown += call.Arguments[1].ToText() + " " + call.Arguments[2].ToText() + "; ";
    }
    Engine::Application::SetPause(false);
    return shown;
  }
};

TEST_F(NotificationTest, RemindersAreScheduledWhenThePlayerLeaves) {
  Device->ScheduleNotification(ELocalNotificationCategory::CrateOpen, 100, "crate");
  Device->ScheduleNotification(ELocalNotificationCategory::CrateOpen, 60, "crate");  // replaces the first one
  Device->ScheduleNotification(ELocalNotificationCategory::PVP, 60);  // no content says what this reminder would show
  Device->SetupDefaultNotifications();
  EXPECT_EQ(AfterPause(), "Your crate is open 60; Come back 86400; ");
  Time->Now += 54'000;
  EXPECT_EQ(AfterPause(), "Your crate is open 6; Come back 86346; ");
  Time->Now += 100;
  EXPECT_EQ(AfterPause(), "Come back 86345; ");  // the crate opens too soon for a reminder
  Time->Now -= 54'100;
  Device->CancelNotification(ELocalNotificationCategory::Lapsed);
  EXPECT_EQ(AfterPause(), "");
}

TEST_F(NotificationTest, AReminderCanTakeItsTextFromAnAsset) {
  Glidan::ServiceFactory::Instance().RegisterSingleton<AssetFacade>(Engine::MakeOwned<AssetFacade>());
  Client::TAsset text;
  text.Id = "asset_18";
  text.EnginePath = "Fight again";
  Items->Contents.push_back(MakeItem<GIAsset>(text));
  Client::TNotificationContent content;
  content.Id = "fight";
  content.AssetsMap = {{Client::TEAssetType::DESCRIPTION_KEY, "asset_18"}};
  Items->Contents.push_back(MakeItem<GINotificationContent>(content));
  Client::TLocalNotification notification;
  notification.Category = Category::PVP;
  notification.NotificationConfigList = std::vector<std::string>{"fight"};
  Items->Notifications.push_back(MakeItem<GILocalNotification>(notification));
  Device->ScheduleNotification(ELocalNotificationCategory::PVP, 60);
  EXPECT_EQ(AfterPause(), "Fight again 60; ");
}

TEST_F(NotificationTest, DisablingRemindersKeepsOnlyCustomOnes) {
  Device->SetupDefaultNotifications();
  Device->SetEnableNotifications(false);
  Device->EnableNotificationForTheFirstTime();  // the player has already been asked, so the choice stays
  Device->SetupDefaultNotifications();
  EXPECT_EQ(AfterPause(), "");
  auto manager = Glidan::ServiceFactory::Instance().Resolve<NotificationManager>();
  const auto& lapsed = dynamic_cast<GILocalNotification&>(*Items->Notifications[2]);
  manager->ScheduleCustomNotificationWithTimestamp(77, lapsed, "", Time->Now + 30'000);
  manager->ScheduleCustomNotificationWithTimestamp(78, lapsed, "", Time->Now - 1);
  EXPECT_EQ(AfterPause(), "Come back 30; ");
  manager->CancelCustomNotification(77);
  EXPECT_EQ(AfterPause(), "");
}

}  // namespace
}  // namespace Quib
