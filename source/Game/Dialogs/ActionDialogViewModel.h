#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Engine {
struct Toggle;
}

namespace Quib {

struct IdleMissionChangedMessage;

// The popup that ActionDialogHelper opens. It closes before it reports the answer, so that the callback can ask the
// next question.
class ActionDialogViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> TitleText, MessageText, ConfirmText, CancelText;  // keys of texts, or final texts
  PropertyBinding<int32_t>
      ChoicesType;  // what the answer costs: 0 nothing, 1 gems, 2 what the sprite shows, 3 a material
  PropertyBinding<bool> IsConfirmOrCancel, IsGemConfirm, IsGenericSprite, IsMaterialConfirm;
  PropertyBinding<bool> HasCancelButton, CloseOnBackgroundClick, CostIsMaterial;
  PropertyBinding<std::string> GemAmount, GenericAmount;
  PropertyBinding<Engine::Ref<Engine::Sprite>> GenericSprite;
  PropertyBinding<std::shared_ptr<GIBaseItem>> CostItem;  // the item of a MaterialConfirm, otherwise null

  void HandleCreation() override;
  void HandleDestruction() override;
  void OnShow() override;
  void OnHide() override;
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }  // a new question replaces the current one
  void ConfirmAction() { CloseWith(&ActionDialogContext::ConfirmActionCallback); }
  void CancelAction() { CloseWith(&ActionDialogContext::CancelCallback); }
  void OnToggleAction() { _context.ToggleActionCallback(); }

 private:
  void ShowCost();
  void ShowMaterial();
  void ShowToggle() const;
  void HandleMission(const IdleMissionChangedMessage& message);
  void CloseWith(Engine::Callback<void()> ActionDialogContext::* callback);
  void ReleaseIcon();

  std::string _yesButtonLocKey = "btn_yes", _noButtonLocKey = "btn_no";  // defaults
  Engine::Ref<Engine::SceneObject> toggle;                               // with all that belongs to it
  Engine::Ref<Engine::Toggle> toggleComponent;
  ActionDialogContext _context;
  LatestResponse _icon;
  std::shared_ptr<AssetFacade::AssetHandleWrapper> _iconHandle = std::make_shared<AssetFacade::AssetHandleWrapper>();
  DESCRIBED(ActionDialogViewModel)
};

}  // namespace Quib
