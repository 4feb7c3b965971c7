#pragma once

#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class GIBaseProduct;
class GlobalTimeFacade;
class LiveOpsEventFacade;

// Shows a message, unless it has expired meanwhile. The queue identifies the command by the message's id. The popup
// registers the impression.
class ShowInAppMessagePopupCommand : public ChangeStateQueueCommand {
 public:
  ShowInAppMessagePopupCommand(std::shared_ptr<InAppMessageData> inAppMessageData,
                               Engine::Ref<InAppMessageService> inAppMessageService,
                               Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  bool IsValid() override { return _isValid && ChangeStateQueueCommand::IsValid(); }
  bool CanExecute() override;
  bool ContainsContext(const Engine::Any& queueCommandContext) const override;

 protected:
  ShowInAppMessagePopupCommand(const char* state, EQueuePriority priority,
                               std::shared_ptr<InAppMessageData> inAppMessageData,
                               Engine::Ref<InAppMessageService> inAppMessageService,
                               Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  std::shared_ptr<InAppMessageData> _inAppMessageData;
  Engine::Ref<InAppMessageService> _inAppMessageService;
  bool _isValid = true;  // a message that has once been refused is never shown

 private:
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

// Shows a message that sells something, as long as the player may buy the product. It can also open outside the home
// screen.
class ShowContextualOfferMessagePopupCommand : public ShowInAppMessagePopupCommand {
 public:
  ShowContextualOfferMessagePopupCommand(std::shared_ptr<InAppMessageData> inAppMessageData,
                                         const std::shared_ptr<GIBaseProduct>& product,
                                         Engine::Ref<InAppMessageService> inAppMessageService,
                                         Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade,
                                         Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  bool IsValid() override;
  void Execute() override;
};

}  // namespace Quib
