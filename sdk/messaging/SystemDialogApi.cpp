#include "sdk/messaging/SystemDialogApi.h"

#include <sstream>

#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "engine/files/Crypto.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/messaging/InAppMessagingService.h"

namespace Kestrix::Messaging {

namespace Vocabulary = Analytics::Vocabulary;

static void ShowOnDevice(const SystemDialog& dialog, const std::string& payload) {
  Engine::JavaObject::Class("com.kestrix.messaging.MessagingEventManager")
      .Call<void>("showSystemDialog", dialog.Title, dialog.Message, dialog.YesButtonText, dialog.NoButtonText, payload);
}

static void Follow(const std::string& link) {
  auto broadcaster = CorePackage::DeepLinkBroadcaster;
  if (broadcaster && !link.empty()) broadcaster->NotifyDeeplink(link);
}

static std::string ButtonName(bool isPositive) { return isPositive ? "YesButton" : "NoButton"; }

// ---- Messages of the publisher

// The data attached to a message's dialog, stored as texts separated by semicolons.
enum PayloadPart { PlacementId, MessageId, YesLink, NoLink, ScreenCategory, ScreenSubcategory, FlowName, PartCount };

static std::string Join(const std::vector<std::string>& parts) {
  std::string payload;
  for (const std::string& part : parts) payload += Engine::EscapeUrl(part) + ";";
  payload.pop_back();
  return payload;
}
static std::vector<std::string> Split(const std::string& payload) {  // empty if the payload doesn't belong to a message
  std::vector<std::string> parts;
  std::istringstream rest(payload + ";");
  for (std::string part; std::getline(rest, part, ';');) parts.push_back(Engine::UnescapeUrl(part));
  return parts.size() == PartCount ? parts : std::vector<std::string>();
}

void InAppMessageSystemDialog::ShowSystemDialog(const std::string& placementId, const InAppMessage& message) {
  auto text = [&](const char* key) {
    auto found = message.TemplateProperties.find(key);
    auto value = found == message.TemplateProperties.end() ? nullptr : found->second.As<std::string>();
    return value ? *value : "";
  };
  ShowOnDevice({.Title = text("title"),
                .Message = text("message"),
                .YesButtonText = text("yesButtonText"),
                .NoButtonText = text("noButtonText")},
               Join({placementId, message.Id, text("yesButtonAction"), text("noButtonAction"), text("screenCategory"),
                     text("screenSubCategory"), text("flowName")}));
}

static MessageView ViewOf(const std::vector<std::string>& parts, int32_t flowOrder) {
  return {.Id = parts[MessageId],
          .PlacementId = parts[PlacementId],
          .ScreenType = Vocabulary::UIScreenType::Popup(),
          .ScreenCategory = parts[ScreenCategory],
          .ScreenSubcategory = parts[ScreenSubcategory],
          .PreviousScreenId = "",
          .PreviousScreenName = "",
          .FlowName = parts[FlowName],
          .FlowOrder = flowOrder,
          .ScreenContent = {}};
}

// ---- Dialogs of the game

void InAppMessageSystemDialog::ShowCustomSystemDialog(const SystemDialog& dialog,
                                                      Engine::Callback<void()> yesButtonAction,
                                                      Engine::Callback<void()> noButtonAction) {
  Show({.Dialog = dialog, .YesAction = std::move(yesButtonAction), .NoAction = std::move(noButtonAction)});
}
void InAppMessageSystemDialog::ShowCustomSystemDialog(const SystemDialog& dialog, const std::string& yesButtonLink,
                                                      const std::string& noButtonLink) {
  Show({.Dialog = dialog, .YesLink = yesButtonLink, .NoLink = noButtonLink});
}
void InAppMessageSystemDialog::Show(OpenDialog dialog) {
  const std::string payload = Engine::Uuid();
  _customDialogs[payload] = dialog;
  ShowOnDevice(dialog.Dialog, payload);
}

static void Track(const SystemDialog& dialog, Vocabulary::UIInteractionType interaction, const Analytics::Text& object,
                  std::optional<int32_t> flowOrder) {
  auto events = Analytics::AnalyticsPackage::AnalyticsEventApi;
  if (!events) return;
  events->TrackUI({.ScreenId = dialog.ScreenId,
                   .ScreenName = dialog.ScreenName,
                   .ScreenType = Vocabulary::UIScreenType::Popup(),
                   .ScreenCategory = dialog.ScreenCategory,
                   .ScreenSubcategory = dialog.ScreenSubcategory,
                   .InteractionType = std::move(interaction),
                   .InteractionObject = object,
                   .PreviousScreenId = dialog.PreviousScreenId,
                   .PreviousScreenName = dialog.PreviousScreenName,
                   .PreviousScreenCategory = dialog.PreviousScreenCategory,
                   .InteractionObjectCategory = Vocabulary::UIInteractionObjectCategory::Display(),
                   .FlowName = dialog.FlowName,
                   .FlowOrder = flowOrder,
                   .ScreenContent = dialog.ScreenContent,
                   .ScreenSection = {}});
}

// ---- Events from the device

void InAppMessageSystemDialog::OnSystemDialogDisplay(const std::string& payload) {
  if (auto parts = Split(payload); !parts.empty()) {
    KestrixServiceFactory::GetService<InAppMessagingService>().HandleImpression(ViewOf(parts, 1));
  } else if (auto found = _customDialogs.find(payload); found != _customDialogs.end()) {
    const SystemDialog& dialog = found->second.Dialog;
    Track(dialog, Vocabulary::UIInteractionType::Load(), dialog.ScreenId, dialog.FlowOrder);
  }
}

void InAppMessageSystemDialog::OnSystemDialogAction(const std::string& payload, bool isPositive) {
  if (auto parts = Split(payload); !parts.empty()) {
    KestrixServiceFactory::GetService<InAppMessagingService>().HandleAction(
        {ViewOf(parts, 2), Vocabulary::UIInteractionType::Tap(), ButtonName(isPositive), {}});
    return Follow(parts[isPositive ? YesLink : NoLink]);
  }
  auto answered = _customDialogs.extract(payload);
  if (!answered) return;
  const OpenDialog& open = answered.mapped();
  auto flowOrder = open.Dialog.FlowOrder;
  if (flowOrder) ++*flowOrder;
  Track(open.Dialog, Vocabulary::UIInteractionType::Tap(), ButtonName(isPositive), flowOrder);
  if (open.YesAction && open.NoAction) return isPositive ? open.YesAction() : open.NoAction();
  Follow(isPositive ? open.YesLink : open.NoLink);
}

DESCRIBE(SystemDialogNativeProxy, Engine::Component, OnSystemDialogDisplay, OnSystemDialogPositiveAction,
         OnSystemDialogNegativeAction, OnSystemDialogAction);

SystemDialogNativeProxy& SystemDialogNativeProxy::Instance() {
  if (_instance) return *_instance;
  return Engine::SceneObject::Create("SystemDialogNativeProxy").Add<SystemDialogNativeProxy>();
}
void SystemDialogNativeProxy::HandleCreation() {
  if (_instance) return Engine::Destroy(this);
  _instance = this;
  Engine::KeepAcrossScenes(Owner());
}

static InAppMessageSystemDialog& Dialog() { return KestrixServiceFactory::GetService<InAppMessageSystemDialog>(); }
void SystemDialogNativeProxy::OnSystemDialogDisplay(const std::string& payload) {
  Dialog().OnSystemDialogDisplay(payload);
}
void SystemDialogNativeProxy::OnSystemDialogPositiveAction(const std::string& payload) {
  Dialog().OnSystemDialogAction(payload, true);
}
void SystemDialogNativeProxy::OnSystemDialogNegativeAction(const std::string& payload) {
  Dialog().OnSystemDialogAction(payload, false);
}

}  // namespace Kestrix::Messaging
