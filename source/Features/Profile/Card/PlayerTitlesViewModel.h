#pragma once

#include "source/Features/Profile/Card/BaseProfileViewModel.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"

namespace Quib {

struct ChangePlayerTitleMessage;
struct TitlesReadyMessage;

// The player's titles, of which one or none is in use.
class PlayerTitlesViewModel : public BaseProfileViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<GIPlayerTitle>>> Items;
  PropertyBinding<bool> ConfirmEnabled;

  void HandleCreation() override;
  void OnShow() override;
  void OnConfirmButtonPressed();
  void OnClosePressed() { Close(false); }

 private:
  void OnChangePlayerTitle(const ChangePlayerTitleMessage& message);
  void HandleTitles(const TitlesReadyMessage&);
  void Close(bool reloadsCard);

  std::string _selectedTitleId;  // "" if there is none
  DESCRIBED(PlayerTitlesViewModel)
};

// One title. A tap on the selected one deselects it.
class PlayerTitleItemViewModel : public BaseProfileViewModel {
 public:
  PropertyBinding<bool> IsChecked;
  PropertyBinding<std::string> Text;
  PropertyBinding<std::vector<std::string>> Notification;

  void HandleCreation() override;
  void SetData(const Engine::Any& title) override;
  void OnShow() override;
  void OnItemPressed();

 private:
  void OnChangePlayerTitle(const ChangePlayerTitleMessage& message);

  std::string _titleId;
  DESCRIBED(PlayerTitleItemViewModel)
};

}  // namespace Quib
