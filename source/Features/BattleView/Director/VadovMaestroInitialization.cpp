#include "source/Features/BattleView/Director/VadovMaestroInitialization.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "source/Battle/BattleInstance.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/VadovMaestroInput.h"
#include "source/Features/BattleView/Director/BattleSfxSetup.h"
#include "source/Features/BattleView/Director/DebugInputHandler.h"
#include "source/Features/BattleView/Director/DebugLogVadovView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(BattleSfxSetup, Engine::DataAsset, CommonSfxAssetPath, CommonInitialSfxAssetPath, SfxAssetPathFormat);
DESCRIBE(VadovMaestroInitialization, Engine::Component, BattleSfxSetup, MaestroObject);

VadovMaestroInitialization::~VadovMaestroInitialization() = default;

Engine::Routine VadovMaestroInitialization::Build(Engine::Callback<void()> onInitCompleted) {
  const auto input = The<QuibStateManager>()->PopData().TryShare<VadovMaestroInput>();
  if (!input) co_return;         // the player left the battle while its scene was loading
  co_await Engine::NextFrame();  // some of the scene's components start listening only then
  co_await Engine::Until([] { return VadovDataProviderFactory::GetFactory() != nullptr; });
  try {
    CreateVadovMaestro(*input);
  } catch (const Engine::Error&) {  // for example, if the catalogue lacks a character
    Engine::Log::WriteException("The battle can't be started");
    co_return The<BattleFacade>()->GiveUpBattle();
  }
  if (MaestroObject) SetTheStage(*input);
  if (BattleSfxSetup) AddSounds(*input);
  onInitCompleted();
  if (!MaestroObject) _vadovMaestro->StartBattle();  // a stage starts the battle itself, once all fighters stand there
}

void VadovMaestroInitialization::CreateVadovMaestro(const VadovMaestroInput& input) {
  auto battle =
      std::make_shared<Battle::BattleInstance>(input.CreateBattleInstanceData(VadovDataProviderFactory::GetFactory()));
  _vadovView = CreateView();
  _vadovMaestro = Engine::MakeOwned<VadovMaestro>(battle, *_vadovView);
  const auto facade = The<NewVadovFacade>();
  facade->StageInfo = input.Stage;
  facade->VadovMaestro = *_vadovMaestro;
  facade->VadovView = *_vadovView;
  The<BattleFacade>()->BattleInstanceToUpdateSeed = battle;
}

Engine::Owned<IVadovView> VadovMaestroInitialization::CreateView() {
  if (MaestroObject) return Engine::MakeOwned<QuibVadovView>(*MaestroObject);
  const auto player = Owner().Find<IInputHandler>();
  return Engine::MakeOwned<DebugLogVadovView>(player ? *player : Owner().Add<DebugInputHandler>());
}

VadovMaestroInitializationFinishedMessage VadovMaestroInitialization::CreateMessageFinishMessage() {
  return {*_vadovMaestro, &*_vadovMaestro->BattleInstance->VadovModel, *_vadovView};
}

void VadovMaestroInitialization::HandleDestruction() {
  const auto facade = The<NewVadovFacade>();
  facade->VadovMaestro = nullptr;
  facade->VadovView = nullptr;
  facade->StageInfo = nullptr;
  _vadovMaestro = nullptr;
  _vadovView = nullptr;
}

// ---- The stage and the sounds

void VadovMaestroInitialization::SetTheStage(const VadovMaestroInput& input) {
  MaestroObject->Stage = input.Stage;
  const auto* bossStage = dynamic_cast<const IBossStageInfo*>(input.Stage.get());
  const auto& defenders = _vadovMaestro->BattleInstance->VadovModel->Team2;
  const auto boss =
      std::ranges::find(defenders, bossStage ? bossStage->GetBossId() : "", &Battle::VadovCharacter::GameItemId);
  MaestroObject->Boss = boss == defenders.end() ? nullptr : *boss;
  if (input.Stage && input.Stage->HasFog()) StartRoutine(ShowFog());
}

Engine::Routine VadovMaestroInitialization::ShowFog() {
  const double start = Engine::Time::UnscaledNow();
  const auto fog =
      co_await _assets.Load<Engine::SceneObject>("Assets/particles/pranks/scene_effects/fog_endurance.template");
  if (fog && Engine::Time::UnscaledNow() - start < 5)
    Engine::Copy(fog, Owner());  // a fog that appears later would be noticed
}

void VadovMaestroInitialization::AddSounds(const VadovMaestroInput& input) {
  StartRoutine(AddSound(BattleSfxSetup->CommonInitialSfxAssetPath));
  if (TutorialStatus::IsOnRailsCompleted()) StartRoutine(AddSound(BattleSfxSetup->CommonSfxAssetPath));
  OrderedNameMap<bool> names;
  for (const auto* team : {&input.Attackers, &input.Defenders}) {
    for (const std::string& name : team->CharacterNames) {
      if (!names.try_emplace(name).second) continue;
      StartRoutine(AddSound(Engine::Format(BattleSfxSetup->SfxAssetPathFormat, name)));
    }
  }
}

Engine::Routine VadovMaestroInitialization::AddSound(std::string assetPath) {
  const auto sound = co_await _assets.Load<Engine::SceneObject>(AssetBundleResources::AppendAssetPath(assetPath));
  if (sound) Engine::Copy(sound, Owner());
}

}  // namespace Quib
