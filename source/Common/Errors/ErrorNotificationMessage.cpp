#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

DESCRIBE(ErrorConfigData, void, PopupType, ErrorGroup, CloseOperation, Title, Message, AnimationIndex, IsBattleError);

}  // namespace Quib
