#include "source/Features/AllianceWars/Buffs/AllianceWarsBuffInfoViewModel.h"

#include <algorithm>
#include <cmath>

#include "source/Common/Localization/Localized.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Context = AllianceWarsBuffItemViewModelContext;

DESCRIBE(AllianceWarsBuffItemViewModel, InitializableViewModel, BuffIcon, BuffInfoText);
DESCRIBE(AllianceWarsBuffInfoViewModel, InitializableViewModel, HasReceivedBuffs, ReceivedDefenseBuffs, OnClosePopUp,
         GeneratedDefenseBuff);

void AllianceWarsBuffItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  const float percent = std::round(_data->TotalPowerBonus.ToFloat() * 10'000) / 100;
  BuffInfoText = Localized(_data->DescriptionLocKey, percent);
  BuffIcon = BuffPaletteLoadData{_data->BuffPaletteId, _data->IsExhausted};
}

// ---- The popup

void AllianceWarsBuffInfoViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _node.Follow(data);
}
void AllianceWarsBuffInfoViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Draw();
}
void AllianceWarsBuffInfoViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _node.Leave();
}

std::string AllianceWarsBuffInfoViewModel::DescriptionKeyOf(const std::string& nameKey, bool isExhausted) {
  static constexpr std::string_view start = "skill_name";
  const auto isPartOfName = [](char letter) {
    return letter == '_' || std::isalnum(static_cast<unsigned char>(letter));
  };
  const std::string rest = nameKey.starts_with(start) ? nameKey.substr(start.size()) : "";
  if (rest.size() < 2 || rest[0] != '_' || !std::ranges::all_of(rest, isPartOfName)) return nameKey;
  return "skill_desc" + rest + (isExhausted ? "_awr_off" : "_awr");
}

static Context Describe(const BuffBonusInfo& buff, const BuffMap& map) {
  return {.BuffPaletteId = map.BuffPaletteId,
          .IsExhausted = buff.IsExhausted,
          .TotalPowerBonus = buff.TotalPowerBonus,
          .DescriptionLocKey = AllianceWarsBuffInfoViewModel::DescriptionKeyOf(map.NameLocKey, buff.IsExhausted)};
}

void AllianceWarsBuffInfoViewModel::Draw() {
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!war || !_node) return OnClosePopUp();
  const auto poolOf = [&](const BuffBonusInfo& buff) {
    return war->GetBuffCacheByAllianceId(buff.AllianceId)->GetDefenseBuffById(buff.BuffId);
  };
  const WarNodeBuffSet buffs = _node->GetBuffSet(false);
  if (const auto pool = poolOf(buffs.GeneratedBuff)) {
    GeneratedDefenseBuff->SetData(Describe(buffs.GeneratedBuff, *pool->BuffMap));
  }
  std::vector<Context> received;
  for (const BuffBonusInfo& buff : buffs.ReceivedBuffs) {
    if (const auto pool = poolOf(buff)) received.push_back(Describe(buff, *pool->BuffMap));
  }
  HasReceivedBuffs = !received.empty();
  ReceivedDefenseBuffs = std::move(received);
}

void AllianceWarsBuffInfoViewModel::OnClosePopUp() { ClosePopup(*this); }

}  // namespace Quib
