#include "source/Features/Profile/Accounts/AccountPopups.h"

#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Scenes/QuibConstants.h"

namespace Quib {

DESCRIBE(ChooseYourNamePopupViewModel, ViewModel, PlayerName, CanChange, PlayerNameChanged, Confirm);
DESCRIBE(AreYouSureViewModel, ViewModel, Title, Message, OnConfirm, OnCancel);
DESCRIBE(SocialLoginManualConnectViewModel, ViewModel, Title, Message, AccountName, PlayerName, PlayerLevel, Overwrite,
         Restore, OnCancel);
DESCRIBE(AccountBindErrorViewModel, ViewModel, Header, GooglePlayLocalizationKey, GameCenterLocalizationKey);

static std::string PlatformName() { return Engine::ToUpper(Localized(QuibConstants::SocialPlatformName)); }

// The callback may open another popup, so it is called in the next frame, when this one has closed.
static void CloseAndCall(const Engine::Component& popup, const Engine::Callback<void()>& callback) {
  if (callback) Morvent::EventProxy::InvokeNextFrame(callback);
  ClosePopup(popup);
}

// ---- The name

void ChooseYourNamePopupViewModel::OnShow() {
  ViewModel::OnShow();
  PlayerName = AccountSystem::Instance().Name();
  PlayerNameChanged(PlayerName);
}

void ChooseYourNamePopupViewModel::PlayerNameChanged(const std::string& currentText) {
  CanChange = Engine::ToUtf16(InputFieldBinding::SafeTrim(currentText)).size() >= 2;
}

void ChooseYourNamePopupViewModel::Confirm() {
  if (!CanChange || !_request.expired()) return;
  PlayerName = InputFieldBinding::SafeTrim(PlayerName.Value());
  const SharedGuard request = std::make_shared<char>();
  _request = request;
  AccountSystem::Instance().ChangePlayerName(
      PlayerName, [request](bool) { Morvent::MessageRouter::RaiseMessage(PlayerNameMessage{}); });
  CanChange = false;
  ClosePopup(*this);
}

// ---- A question about accounts

void AreYouSureViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* popupData = data.As<AreYouSureData>()) _data = *popupData;
}
void AreYouSureViewModel::ResetData(const Engine::Any& data) {  // a new question may come while the popup is open
  SetData(data);
  Message = _data.Description;
}
void AreYouSureViewModel::OnShow() {
  ViewModel::OnShow();
  Title = PlatformName();
  Message = _data.Description;
}
void AreYouSureViewModel::CloseWith(Engine::Callback<void()> AreYouSureData::* callback) {
  const AreYouSureData data = std::exchange(_data, {});
  CloseAndCall(*this, data.*callback);
}

// ---- Two players with one account

void SocialLoginManualConnectViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* conflict = data.As<ManualConnectData>()) _data = *conflict;
}

void SocialLoginManualConnectViewModel::OnShow() {
  ViewModel::OnShow();
  const std::string account = AccountSystem::Instance().SocialProfile().ProfileInfo().Name;
  Title = PlatformName();
  Message = Localized("ui_account_already_connected_message_2", Engine::EscapeTags(account));
  AccountName = account;
  PlayerName = _data.Other ? _data.Other->Name : "";
  PlayerLevel = _data.Other ? std::to_string(_data.Other->Rating) : "";
}

void SocialLoginManualConnectViewModel::ConfirmAgain(const std::string& description,
                                                     const Engine::Callback<void()>& confirmed) const {
  Morvent::UIManager::Instance().ChangeState(
      ProfileStates::MANUAL_CONNECT_ARE_YOU_SURE,
      AreYouSureData{.Description = description, .OnConfirm = confirmed, .OnCancel = _data.OnCancel});
}
void SocialLoginManualConnectViewModel::Overwrite() {
  const std::string description = Localized("ui_overwrite_account_message_1");
  ConfirmAgain(
      _data.Other ? description + " " + PlayerText::Show(EPlayerText::PlayerName, _data.Other->Name) : description,
      _data.OnOverwrite);
}
void SocialLoginManualConnectViewModel::Restore() {
  ConfirmAgain(Localized("ui_overwrite_account_message_2"), _data.OnRestore);
}
void SocialLoginManualConnectViewModel::OnCancel() { CloseAndCall(*this, _data.OnCancel); }

void AccountBindErrorViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* provider = data.As<std::string>();
  if (provider) _provider = *provider;
}
void AccountBindErrorViewModel::OnShow() {
  ViewModel::OnShow();
  const std::string provider = std::exchange(_provider, "");
  Header = Engine::ToUpper(provider.empty() ? Localized(GooglePlayLocalizationKey) : provider);
}

}  // namespace Quib
