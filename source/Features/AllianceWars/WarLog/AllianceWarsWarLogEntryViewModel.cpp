#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogEntryViewModel.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Alliance/Bindings/AllianceTexts.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Icons = AllianceWarsWarLogIconAsset;
using Entry = AllianceWarsWarLogEntry;

DESCRIBE(AllianceWarsWarLogIconAsset, Engine::DataAsset, Unlock, Cleared, Cannon, Donation, Milestone);
DESCRIBE(AllianceWarsWarLogEntryViewModel, InitializableViewModel, IsEnemyLogEntry, IsBuffIcon, PlayerName, Message,
         Time, PlayerNameColor, Icon, BuffIcon, OnLogActorNameClick);

Engine::Color AllianceWarsWarLogEntryViewModel::ColorOf(const Entry& entry) {
  return entry.IsEnemyLog ? AllianceWarsWarLog::EnemyPlayerNameLogColor : AllianceWarsWarLog::AllyPlayerNameLogColor;
}

std::string AllianceWarsWarLogEntryViewModel::MessageOf(const Entry& entry) {
  return entry.Message.substr(0, entry.Message.find_last_not_of('\n') + 1);
}

void AllianceWarsWarLogEntryViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  Show();
}
void AllianceWarsWarLogEntryViewModel::OnShow() {
  ViewModelOf::OnShow();
  Show();
}
void AllianceWarsWarLogEntryViewModel::HandleDestruction() {
  AssetHandleHelper::Clear(_icons);
  ViewModelOf::HandleDestruction();
}

void AllianceWarsWarLogEntryViewModel::Show() {
  if (!_data) return;
  PlayerNameColor = ColorOf(*_data);
  IsEnemyLogEntry = _data->IsEnemyLog;
  PlayerName = _data->ActorName;
  Message = MessageOf(*_data);
  Time = AgeText(_data->Date, 24 * 60, "over_a_day_ago");
  IsBuffIcon = _data->BuffIcon.has_value();
  if (_data->BuffIcon) {
    BuffIcon = *_data->BuffIcon;
  } else {
    ShowIcon();
  }
}

static Engine::Ref<Engine::Texture> IconOf(EAllianceWarEntryType type, const Icons& icons) {
  switch (type) {
    case EAllianceWarEntryType::NodeUnlocked:
      return icons.Unlock;
    case EAllianceWarEntryType::NodeCleared:
      return icons.Cleared;
    case EAllianceWarEntryType::PlayerDonation:
      return icons.Donation;
    case EAllianceWarEntryType::PlayerMilestone:
      return icons.Milestone;
    case EAllianceWarEntryType::None:
      return {};
    default:
      return icons.Cannon;
  }
}

void AllianceWarsWarLogEntryViewModel::ShowIcon() {
  if (!_icons) {
    _icons = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        "Assets/alliance_war/assets/war_log_icons.asset", Engine::Bind(this, [this](const auto&) { ShowIcon(); }));
  }
  const auto icons = _icons->Asset().As<Icons>();
  Icon = icons && _data ? IconOf(_data->Type, *icons) : nullptr;
}

void AllianceWarsWarLogEntryViewModel::OnLogActorNameClick() {
  if (!_data || _data->ActorId.empty()) return;
  Morvent::UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE,
      std::pair(_data->ActorId, UIManagerUtils::CreateChangeToCurrentStateAction(UILayerConstants::LAYER_ONE)));
}

}  // namespace Quib
