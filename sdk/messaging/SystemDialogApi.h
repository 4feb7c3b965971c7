#pragma once

#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// A question with two buttons, drawn by the device, and what the analytics tell of it.
struct SystemDialog {
  std::string Title, Message, YesButtonText, NoButtonText;
  std::string ScreenId, ScreenName, ScreenCategory, ScreenSubcategory;
  std::string PreviousScreenId, PreviousScreenName, PreviousScreenCategory, FlowName;
  std::optional<int32_t> FlowOrder;
  std::string ScreenContent;
};

struct ISystemDialogApi {
  virtual ~ISystemDialogApi() = default;
  virtual void ShowCustomSystemDialog(const SystemDialog& dialog, Engine::Callback<void()> yesButtonAction,
                                      Engine::Callback<void()> noButtonAction) = 0;
  virtual void ShowCustomSystemDialog(const SystemDialog& dialog, const std::string& yesButtonLink,
                                      const std::string& noButtonLink) = 0;  // deep links; "": none
};

class InAppMessageSystemDialog : public Engine::Object {
 public:
  void ShowSystemDialog(const std::string& placementId, const InAppMessage& message);
};

}  // namespace Kestrix::Messaging
