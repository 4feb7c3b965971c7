#include "source/Features/Alliance/Search/AllianceErrorPopupViewModel.h"

#include "protocol/error_codes.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceErrorTexts, void, HeaderLocKey, MsgLocKey);
DESCRIBE(AllianceErrorPopupViewModel, ViewModel, HeaderTitleLocKey, ErrorMsgLocKey, errorFallback, allianceNotAvailable,
         allianceIsFull, allianceIsClosed, playerBelowMinLevel, errorSearchQueryMinLength, errorAlliancePlayerNotFound,
         errorAllianceInvalidKick, chatErrorFallback);

void AllianceErrorPopupViewModel::OnShow() {
  ViewModel::OnShow();
  const auto alliances = The<AllianceFacade>();
  const AllianceErrorTexts& texts = TextsFor(std::exchange(alliances->ClientErrorType, {}),  //
                                             std::exchange(alliances->CustomErrorType, {}));
  HeaderTitleLocKey = texts.HeaderLocKey;
  ErrorMsgLocKey = texts.MsgLocKey;
}

const AllianceErrorTexts& AllianceErrorPopupViewModel::TextsFor(
    std::optional<EClientErrorType> own, std::optional<Client::TECustomErrorType> servers) const {
  using enum Client::TECustomErrorType;
  struct ErrorRange {
    Client::TECustomErrorType First, Last;
    AllianceErrorTexts AllianceErrorPopupViewModel::* Texts;
  };
  using Popup = AllianceErrorPopupViewModel;
  static constexpr ErrorRange ranges[] = {
      {ERROR_ALLIANCE_IS_FULL, ERROR_ALLIANCE_IS_FULL, &Popup::allianceIsFull},
      {ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL, ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL, &Popup::playerBelowMinLevel},
      {ERROR_ALLIANCE_CANNOT_JOIN, ERROR_ALLIANCE_CANNOT_JOIN, &Popup::allianceIsClosed},
      {ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT, ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT,
       &Popup::allianceIsClosed},
      {ERROR_ALLIANCE_UNAVAILABLE, ERROR_ALLIANCE_UNAVAILABLE, &Popup::allianceNotAvailable},
      {ERROR_ALLIANCE_PLAYER_NOT_FOUND, ERROR_ALLIANCE_PLAYER_NOT_FOUND, &Popup::errorAlliancePlayerNotFound},
      {ERROR_ALLIANCE_INVALID_KICK, ERROR_ALLIANCE_INVALID_KICK, &Popup::errorAllianceInvalidKick},
      {ERROR_CHAT_HISTORY_CONTROLLER_INTERNAL, ERROR_CHAT_HISTORY_CONTROLLER_UNKNOWN_CHANNEL_PREFIX,
       &Popup::chatErrorFallback}};
  if (own == EClientErrorType::AllianceSearchQueryMinLength) return errorSearchQueryMinLength;
  for (const ErrorRange& range : ranges) {
    if (servers >= range.First && servers <= range.Last) return this->*range.Texts;
  }
  return errorFallback;
}

}  // namespace Quib
