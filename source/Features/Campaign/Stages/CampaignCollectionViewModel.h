#pragma once

#include "source/Common/ViewModels/ScrollableViewModel.h"

namespace Quib {

class ActInfo;
class ChapterInfo;
struct ActSelectedMessage;
struct CampaignUpdatedMessage;

// The list of a chapter's acts, beside the stages of the selected one. When it opens, it selects one itself.
class CampaignCollectionViewModel : public ScrollableViewModel {
 public:
  PropertyBinding<std::string> ChapterName;
  PropertyBinding<std::vector<std::shared_ptr<ActInfo>>> Acts;

  void SetData(const Engine::Any& data) override;    // a ChapterInfo, or an ActInfo of it
  void ResetData(const Engine::Any& data) override;  // the screen stays and shows another chapter
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleAct(const ActSelectedMessage& message);
  void HandleCampaign(const CampaignUpdatedMessage& message);
  void ShowActs();
  void SelectFirst();

  std::shared_ptr<ChapterInfo> _chapter;
  std::shared_ptr<ActInfo> _selectedAct;  // null: none was selected since it shows
  DESCRIBED(CampaignCollectionViewModel)
};

}  // namespace Quib
