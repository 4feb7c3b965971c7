#include "source/Features/Campaign/Stages/CampaignCollectionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CampaignCollectionViewModel, ScrollableViewModel, ChapterName, Acts);

static std::shared_ptr<ChapterInfo> ChapterIn(const Engine::Any& data) {
  const auto act = data.TryShare<ActInfo>();
  return WithCampaign(act ? act->Chapter->shared_from_this() : data.TryShare<ChapterInfo>());
}
void CampaignCollectionViewModel::SetData(const Engine::Any& data) {
  ScrollableViewModel::SetData(data);
  if (const auto chapter = ChapterIn(data)) _chapter = chapter;
}

void CampaignCollectionViewModel::ResetData(const Engine::Any& data) {
  const auto chapter = ChapterIn(data);
  if (chapter && chapter != _chapter) ShowPart(*this, data);
}

void CampaignCollectionViewModel::Initialize() {
  ListenWhileShown<&CampaignCollectionViewModel::HandleAct, &CampaignCollectionViewModel::HandleCampaign>(this);
}

void CampaignCollectionViewModel::OnShow() {
  ScrollableViewModel::OnShow();
  _selectedAct = nullptr;
  Acts = {};
  if (!_chapter) return;
  const auto item = _chapter->GameItem();
  ChapterName = item ? Localized(CampaignTexts::TitleKey(*item)) : "";
  ShowActs();
  // The part with the stages must be visible before it can receive the selection.
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&CampaignCollectionViewModel::SelectFirst>(this));
}
void CampaignCollectionViewModel::OnHide() {
  Acts = {};
  ScrollableViewModel::OnHide();
}

void CampaignCollectionViewModel::ShowActs() {
  auto acts = _chapter->Acts;
  std::erase_if(acts, [](const auto& act) { return act->Status.IsLockedBy(ELockReason::AboveLevel); });
  Acts = std::move(acts);
}

void CampaignCollectionViewModel::SelectFirst() {
  const auto act = IsShown() && !_selectedAct ? The<CampaignBattleModeFacade>()->ActToShow(*_chapter) : nullptr;
  if (act) Morvent::MessageRouter::RaiseMessage(ActSelectedMessage{act});
}

void CampaignCollectionViewModel::HandleAct(const ActSelectedMessage& message) {
  const auto& acts = Acts.Value();
  const auto index = std::ranges::find(acts, message.SelectedAct) - acts.begin();
  if (!_selectedAct) CentralizeScrollRectOnChild(int32_t(index));
  _selectedAct = message.SelectedAct;
}

// An act may have opened, so the list is rebuilt.
void CampaignCollectionViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  if (_chapter && message.Campaign->CampaignId() == CampaignOf(*_chapter).CampaignId()) ShowActs();
}

}  // namespace Quib
