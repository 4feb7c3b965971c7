#pragma once

#include <optional>

#include "source/Common/Storage/LoginData.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Asks the player for a name.
class ChooseYourNamePopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> PlayerName;
  PropertyBinding<bool> CanChange;

  void OnShow() override;
  void PlayerNameChanged(const std::string& currentText);
  void Confirm();

 private:
  std::weak_ptr<void> _request;  // exists until the server has responded
  DESCRIBED(ChooseYourNamePopupViewModel)
};

struct AreYouSureData {
  std::string Description;  // the question itself
  Engine::Callback<void()> OnConfirm, OnCancel;
};
class AreYouSureViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnConfirm() { CloseWith(&AreYouSureData::OnConfirm); }
  void OnCancel() { CloseWith(&AreYouSureData::OnCancel); }

 private:
  void CloseWith(Engine::Callback<void()> AreYouSureData::* callback);

  AreYouSureData _data;
  DESCRIBED(AreYouSureViewModel)
};

struct ManualConnectData {
  std::optional<PlayerInfo> Other;  // the player who already has the account with the platform
  Engine::Callback<void()> OnOverwrite, OnRestore, OnCancel;
};
// The player's account with the platform belongs to another player of the game: either this player takes over the
// account, or the device continues as the other one.
class SocialLoginManualConnectViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message, AccountName, PlayerName, PlayerLevel;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void Overwrite();
  void Restore();
  void OnCancel();

 private:
  void ConfirmAgain(const std::string& description, const Engine::Callback<void()>& confirmed) const;

  ManualConnectData _data;
  DESCRIBED(SocialLoginManualConnectViewModel)
};

// An account could not be connected. Its context is the provider's name; without one it is the platform's.
class AccountBindErrorViewModel : public ViewModel {
 public:
  std::string GooglePlayLocalizationKey = "google_play_games", GameCenterLocalizationKey = "game_center";
  PropertyBinding<std::string> Header;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::string _provider;
  DESCRIBED(AccountBindErrorViewModel)
};

}  // namespace Quib
