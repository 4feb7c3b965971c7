#pragma once

#include "engine/scene/Component.h"
#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// A dialog with two buttons, drawn by the device, and the data for its analytics events.
struct SystemDialog {
  std::string Title, Message, YesButtonText, NoButtonText;
  Analytics::Text ScreenId, ScreenName, ScreenCategory, ScreenSubcategory;
  Analytics::Text PreviousScreenId, PreviousScreenName, PreviousScreenCategory, FlowName;
  std::optional<int32_t> FlowOrder;
  Analytics::Text ScreenContent;
};

struct ISystemDialogApi {
  virtual ~ISystemDialogApi() = default;
  // If only one of the actions is set, neither button does anything.
  virtual void ShowCustomSystemDialog(const SystemDialog& dialog, Engine::Callback<void()> yesButtonAction,
                                      Engine::Callback<void()> noButtonAction) = 0;
  virtual void ShowCustomSystemDialog(const SystemDialog& dialog, const std::string& yesButtonLink,
                                      const std::string& noButtonLink) = 0;  // deep links; "": none
};

// Shows the game's own dialogs and the publisher's messages, and runs the actions of their buttons. With each event,
// the device returns the payload that was passed with the dialog. A message's payload contains everything that its
// buttons need, so they work even after a restart.
class InAppMessageSystemDialog : public Engine::Object, public ISystemDialogApi {
 public:
  void ShowSystemDialog(const std::string& placementId, const InAppMessage& message);
  void ShowCustomSystemDialog(const SystemDialog& dialog, Engine::Callback<void()> yesButtonAction,
                              Engine::Callback<void()> noButtonAction) override;
  void ShowCustomSystemDialog(const SystemDialog& dialog, const std::string& yesButtonLink,
                              const std::string& noButtonLink) override;

  void OnSystemDialogDisplay(const std::string& payload);
  void OnSystemDialogAction(const std::string& payload, bool isPositive);

 private:
  struct OpenDialog {
    SystemDialog Dialog;
    Engine::Callback<void()> YesAction, NoAction;
    std::string YesLink, NoLink;
  };
  void Show(OpenDialog dialog);

  std::unordered_map<std::string, OpenDialog> _customDialogs;  // by payload, until a button is pressed
};

// Receives the events that the device sends to the object "SystemDialogNativeProxy", each with its payload.
class SystemDialogNativeProxy : public Engine::Component {
 public:
  static SystemDialogNativeProxy& Instance();  // creates it if necessary
  void HandleCreation() override;

 private:
  void OnSystemDialogDisplay(const std::string& payload);
  void OnSystemDialogPositiveAction(const std::string& payload);
  void OnSystemDialogNegativeAction(const std::string& payload);
  void OnSystemDialogAction(const std::string& payload) { OnSystemDialogPositiveAction(payload); }

  static inline Engine::Ref<SystemDialogNativeProxy> _instance;
  DESCRIBED(SystemDialogNativeProxy)
};

}  // namespace Kestrix::Messaging
