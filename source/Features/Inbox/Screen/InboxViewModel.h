#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class InboxFacade;
class InboxItem;
struct InboxContainer;
enum class EAllianceChangeType : int32_t;

// The player's inbox: all messages, and the selected one beside them. Its context may be the id of a message.
class InboxViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> Loading, IsEmpty;
  PropertyBinding<std::string> InboxTitleText, EmptyInboxText;
  PropertyBinding<std::string> InboxCountText;  // "2/5": 2 unread messages of 5
  PropertyBinding<RecyclerContext> InboxItems;
  PropertyBinding<int32_t> MessageIndexFromDeepLink;
  PropertyBinding<bool> ShowCalendarNotificationBadge;
  // The switch by which the player lets alliances find them.
  PropertyBinding<bool> ShowIsLookingForAlliance, IsLookingForAlliance;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleFocus(bool hasFocus) override;
  void LoginCalendarClick();
  void IsLookingForAllianceToggleChanged();

 private:
  using Item = std::shared_ptr<InboxItem>;

  void OnGetInboxMessages(const std::shared_ptr<InboxContainer>& container);
  void OnInboxUpdate(const std::shared_ptr<InboxContainer>& container);
  void SelectFirst();
  void OnContainerUpdated(const Item&) { UpdateUnreadCountValue(); }
  void UpdateUnreadCountValue();
  void OnAllianceChanged(EAllianceChangeType) { SetupIsLookingForAlliance(); }
  void SetupIsLookingForAlliance();
  void UpdateIsLookingForAlliance();

  Engine::Ref<InboxFacade> _inbox;
  std::vector<Item> _items;
  std::string _linkedMessageId;  // "" if there is none
  bool _wasLookingForAlliance = false;
  DESCRIBED(InboxViewModel)
};

}  // namespace Quib
