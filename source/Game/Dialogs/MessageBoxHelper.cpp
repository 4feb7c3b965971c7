#include "source/Game/Dialogs/MessageBoxHelper.h"

#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(MessageBoxHelper, void, MsgLocKey, DialogueTitleLocKey);

void MessageBoxHelper::ShowMessageBox(Engine::Callback<void()> onOkClick, Engine::Callback<void()> onCloseClick) const {
  UIManagerUtils::MessageBox({.Title = DialogueTitleLocKey,
                              .Message = MsgLocKey,
                              .OnOkButtonClick = std::move(onOkClick),
                              .OnCloseButtonClick = std::move(onCloseClick)});
}

}  // namespace Quib
