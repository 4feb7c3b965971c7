#include "source/Features/Zaph/Event/ZaphModeCardViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphModeCardViewModel, BaseCampaignCardViewModel, Description, Timer, HasTimer, OnClick);

void ZaphModeCardViewModel::SetData(const Engine::Any& data) { _event = data.TryShare<ZaphEventInfo>(); }

void ZaphModeCardViewModel::OnShow() {
  BaseCampaignCardViewModel::OnShow();
  if (!_event) return;
  const bool isComing = _event->State == ELiveOpsEventState::Preview;
  Title = Engine::ToUpper(Localized(isComing ? _event->PreviewTitleKey : _event->TitleKey));
  Description = isComing ? _event->PreviewDescriptionKey : _event->DescriptionKey;
  const int64_t change = isComing ? _event->StartDate : _event->EndDate;
  if (change > 0) _clock.Set(change);
  HasTimer = _clock.SecondsLeft() > 0;
  _palette.LoadPaletteAsync(_event->PaletteAssetPath, Engine::Bind(this, [this](const PaletteAsset& loaded) {
                              CardImage = loaded.Palette ? loaded.Palette->MainImage : nullptr;
                              Status = ELoadStatus::Ready;
                              Ready = true;
                            }));
}

void ZaphModeCardViewModel::OnHide() {
  _clock.Clear();
  _palette.Dispose();
  BaseCampaignCardViewModel::OnHide();
}

void ZaphModeCardViewModel::RequestUpdate() {
  HasTimer = false;
  The<ZaphEventFacade>()->ForceUpdateZaphEvents();
}
void ZaphModeCardViewModel::OnClick() { The<ZaphEventFacade>()->OpenZaphHub(); }

}  // namespace Quib
