#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceRecords.h"

namespace Quib {

// Somebody who wants to join: he is let in or declined, and what has become of it stays written in his request.
class AllianceJoinRequestItemViewModel : public ViewModelOf<AllianceRequestToJoinItemContext> {
 public:
  PropertyBinding<std::string> Name, Title, Time, Message, Status;
  PropertyBinding<int32_t> Level, Trophies;
  PropertyBinding<bool> PlayerHasTitle, RequestManaged;

  void SetData(const Engine::Any& data) override;
  void AcceptRequest();
  void DeclineRequest();
  void OnPlayerRequestClicked();

 private:
  using Request = std::shared_ptr<AllianceRequestToJoinItemContext>;
  void Accept(const Request& request);
  void Manage(const Request& request, const std::string& statusLocKey);  // "": it is open again

  DESCRIBED(AllianceJoinRequestItemViewModel)
};

}  // namespace Quib
