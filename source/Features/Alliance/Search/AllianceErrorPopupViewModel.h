#pragma once

#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The popup's texts, as keys.
struct AllianceErrorTexts {
  std::string HeaderLocKey, MsgLocKey;
  RECORD(AllianceErrorTexts)
};

// Shows an error about alliances or their chats.
class AllianceErrorPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> HeaderTitleLocKey, ErrorMsgLocKey;

  void OnShow() override;

 private:
  const AllianceErrorTexts& TextsFor(std::optional<EClientErrorType> own,
                                     std::optional<Client::TECustomErrorType> servers) const;

  AllianceErrorTexts errorFallback, allianceNotAvailable, allianceIsFull, allianceIsClosed, playerBelowMinLevel,
      errorSearchQueryMinLength, errorAlliancePlayerNotFound, errorAllianceInvalidKick, chatErrorFallback;
  DESCRIBED(AllianceErrorPopupViewModel)
};

}  // namespace Quib
