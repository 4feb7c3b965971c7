#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Inbox/InboxItem.h"

namespace Quib {

class InboxFacade;

// A message in the list. A tap selects it.
class InboxMessageHeaderViewModel : public ViewModelOf<InboxItem> {
 public:
  PropertyBinding<bool> Selected, Read, ShowRewardBadge, ShowAllianceFlag;
  PropertyBinding<std::string> InboxTitle, InboxExpirationTime, InboxArrivalTime;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void HandleFrame() override;
  void OnClick();

 private:
  NESTED_ENUM(ETimeScope, Days = 0, Hours = 1, Minutes = 2)
  struct ArrivalTimeInfo {
    int64_t Count = 0;
    ETimeScope TimeScope = ETimeScope::Days;
    bool operator==(const ArrivalTimeInfo&) const = default;
  };
  using Item = std::shared_ptr<InboxItem>;

  bool IsMine(const Item& item) const { return _data && item && item->Id == _data->Id; }
  void SelectedMessage(const Item& selectedItem);
  void MessageExpired(const Item& item);
  void MessageClaimed(const Item& item);
  void UpdateRewardBadge();
  void UpdateTimers(bool forceUpdateArrival);

  Engine::Ref<InboxFacade> _inbox;
  std::string _expired, _expiresIn, _justNow, _ago[3];  // texts; the last by ETimeScope
  ArrivalTimeInfo _shownArrival;
  int32_t _shownSecondsLeft = 0;
  DESCRIBED(InboxMessageHeaderViewModel)
};

}  // namespace Quib
