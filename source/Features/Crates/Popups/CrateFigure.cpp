#include "source/Features/Crates/Popups/CrateFigure.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Screens/MoveCrate.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CrateFigure, Engine::Component);

// ---- Loading the crate

void CrateFigure::Show(const std::shared_ptr<GICrate>& crate, bool hasWonIt) {
  Clear();
  if (crate) _loading = StartRoutine(Load(crate, hasWonIt));
}

Engine::Routine CrateFigure::Load(std::shared_ptr<GICrate> crate, bool hasWonIt) {
  static constexpr double maxSeconds = 3;
  _handle = The<AssetFacade>()->GetAssetFromAssetMapByType(*crate, {}, EAssetType::Model);
  const double end = Engine::Time::Real() + maxSeconds;
  co_await Engine::Until([this, end] { return _handle->IsNull() || _handle->Asset() || Engine::Time::Real() > end; });
  ShowModel(_handle->Asset().As<Engine::SceneObject>(), hasWonIt);
}

void CrateFigure::ShowModel(const Engine::Ref<Engine::SceneObject>& model, bool hasWonIt) {
  Engine::Destroy(std::exchange(_model, {}));
  _model = AssetFacade::SafeInstantiateCrate(model);
  _model->SetParent(Owner(), false);
  _model->SetLocalPosition({});
  _model->SetLocalRotation({});
  _model->SetLocalScale({1, 1, 1});
  _animator = _model->FindBelow<Engine::Animator>(true);
  _mover = _model->FindBelow<MoveCrate>(true);
  if (_animator) _animator->SetBool("Won_Crate_Effect", hasWonIt);
}

void CrateFigure::Clear() {
  StopRoutine(_loading);
  Engine::Destroy(std::exchange(_model, {}));
  AssetHandleHelper::Clear(_handle);
}
void CrateFigure::HandleDisable() { Clear(); }

// ---- Animations

Engine::Routine CrateFigure::FlyFrom(Engine::Ref<Engine::SceneObject> place) {
  if (!_mover || !place) co_return;
  _model->SetPosition(place->Position());
  _mover->MoveToTransform(Owner(), false);
  co_await Engine::Until([this] { return !_mover || !_mover->IsMoving(); });
}
void CrateFigure::EndFlight() {
  if (_mover && _mover->IsMoving()) _mover->Skip();
}
void CrateFigure::Open() {
  if (_animator) _animator->SetBool("Opened", true);
}
void CrateFigure::Pop() {
  if (_animator) _animator->SetTrigger("Pop");
}
Engine::Routine CrateFigure::Leave() { co_await Play(_animator, "End", "End"); }

}  // namespace Quib
