#include "source/Features/AllianceWars/Buffs/NodeBuffsViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(NodeBuffsParentItemViewModel, InitializableViewModel, NodeName, ActiveDowngradeIcon);
DESCRIBE(NodeBuffsViewModel, InitializableViewModel, BuffNames, BuffItems, ReceivesABuff);

void NodeBuffsParentItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  NodeName = _data->NodeName;
  ActiveDowngradeIcon = _data->IsExhausted;
}

void NodeBuffsViewModel::SetData(const Engine::Any& data) {
  const auto node = data.As<WarNodeStateInfo>();
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!node || !war) return;
  InitializableViewModel::SetData(data);
  std::vector<NodeNameItemContext> names;
  std::vector<BuffItemViewModelContext> buffs;
  for (const BuffBonusInfo& buff : node->GetBuffSet(false).ReceivedBuffs) {
    if (buffs.size() == MAXIMUM_DISPLAYABLE_BUFFS) break;
    auto pool = war->GetBuffCacheByAllianceId(node->AllianceId)->GetDefenseBuffById(buff.BuffId);
    if (!pool || !buff.BuffOwner) continue;
    const auto& source = buff.BuffOwner->Config;
    names.push_back({Localized(source->Title), buff.IsExhausted});
    buffs.push_back({std::move(pool), *source, buff.IsExhausted});
  }
  ReceivesABuff = !buffs.empty();
  BuffNames = std::move(names);
  BuffItems = std::move(buffs);
}

}  // namespace Quib
