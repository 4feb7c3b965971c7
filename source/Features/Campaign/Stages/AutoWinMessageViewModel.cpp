#include "source/Features/Campaign/Stages/AutoWinMessageViewModel.h"

namespace Quib {

DESCRIBE(AutoWinMessageViewModel, ViewModel, ClosePopup);

}  // namespace Quib
