#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceRecords.h"

namespace Quib {

// A player's request to join, with the buttons that accept or decline it. The request keeps what was decided.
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
  void Manage(const Request& request, const std::string& statusLocKey);  // "": the request is open again

  DESCRIBED(AllianceJoinRequestItemViewModel)
};

}  // namespace Quib
