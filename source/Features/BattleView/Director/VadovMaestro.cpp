#include "source/Features/BattleView/Director/VadovMaestro.h"

#include "source/Features/BattleView/Director/IVadovView.h"

namespace Quib {

VadovMaestro::VadovMaestro(std::shared_ptr<Battle::BattleInstance> battleInstance, IVadovView& vadovView)
    : BattleInstance(std::move(battleInstance)), _vadovView(vadovView) {}

void VadovMaestro::StartBattle() { Engine::NotBuilt("VadovMaestro::StartBattle"); }
void VadovMaestro::SurrenderBattle() { Engine::NotBuilt("VadovMaestro::SurrenderBattle"); }
EAutoPlayBehavior VadovMaestro::GetAutoPlayBehavior() const { return _vadovView->GetAutoPlayBehavior(); }

}  // namespace Quib
