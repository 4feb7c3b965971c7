#include "source/Common/ViewModels/ShowPart.h"

namespace Quib {

void ShowPart(const Engine::Ref<ViewModel>& part, const Engine::Any& data) {
  if (!part) return;
  if (part->IsShown()) part->OnHide();
  part->Owner().SetActive(!data.IsNone());
  if (data.IsNone()) return;
  part->SetData(data);
  part->OnShow();
}

}  // namespace Quib
