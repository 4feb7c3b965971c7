/*
 * Shows, moves and hides the marks on the stage in answer to messages, which it hears while
 * enabled. The two selectors are copied once from their templates and reused, while ping markers
 * come from a pool. Marks of both kinds leave the stage through their `Hidden` event: it
 * deactivates a selector and returns a ping marker to the pool. The handlers use what
 * HandleCreation() makes, so that must run first.
 */
#include "source/Features/BattleView/Cameras/MaestroInputComponent.h"

#include "source/Features/BattleView/Cameras/ListenToMessages.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

using enum VadovTarget::ECharacterType;

DESCRIBE(MaestroInputComponent, Engine::Component, _targetMoveSpeed, _targetTransitionCurve, _invalidTargetMoveSpeed,
         _invalidTargetMoveScale, _invalidTargetTransitionCurve, _attackerSelectorTemplate, _defenderSelectorTemplate,
         _targetPingTemplate);

void MaestroInputComponent::HandleCreation() {
  using Marker = Engine::Ref<VadovTarget>;
  // The pool's callbacks make a marker, activate it when it is fetched, and deactivate it when it
  // is recycled.
  _vadovTargetPool = std::make_unique<ObjectPool<Marker>>(
      Engine::Bind<&MaestroInputComponent::MakePingMarker>(this),
      [](const Marker& marker) { marker->Owner().SetActive(true); },
      [](const Marker& marker) { marker->Owner().SetActive(false); }, /*initialInstanceCount=*/2);
  const auto make = [this](const auto& original, const char* name) {
    auto& marker = Engine::Copy(original, Owner());
    marker.Owner().Name = name;
    // The object is switched off by the event, not by the call to Hide(), so the marker stays
    // active until `Hidden` is raised.
    marker.Hidden.Add(&Deactivate);
    return Engine::Ref(marker);
  };
  _newAttackerSelector = make(_attackerSelectorTemplate, "AttackerSelector");
  _newDefenderSelector = make(_defenderSelectorTemplate, "DefenderSelector");
}
void MaestroInputComponent::Deactivate(VadovMarker& marker) { marker.Owner().SetActive(false); }

void MaestroInputComponent::Listen(bool isOn) {
  using T = MaestroInputComponent;
  // Adding and removing share this one list, so they can't drift apart. A new handler must be
  // entered here to be called.
  ListenToMessages<&T::PlaceAttacker, &T::ShowAttacker, &T::HideAttacker, &T::PlaceDefender, &T::ShowDefender,
                   &T::HideDefender, &T::RefuseDefender, &T::PingTargets, &T::EndPings>(this, isOn);
}

// ---- The active fighter, and the selected target

static void Show(VadovMarker& marker) {
  // Activation comes first, because `Hidden` may have switched the object off.
  marker.Owner().SetActive(true);
  marker.Show();
}
void MaestroInputComponent::ShowAttacker(const ShowAttackerSelection&) { Show(*_newAttackerSelector); }
void MaestroInputComponent::HideAttacker(const HideAttackerSelection&) { _newAttackerSelector->Hide(); }
void MaestroInputComponent::ShowDefender(const ShowDefenderSelection&) { Show(*_newDefenderSelector); }
void MaestroInputComponent::HideDefender(const HideDefenderSelection&) { _newDefenderSelector->Hide(); }

void MaestroInputComponent::PlaceAttacker(const SetSelectedAttacker& selection) {
  _newAttackerSelector->Translate(selection.SelectedAttacker->RenderPosition());
}

void MaestroInputComponent::PlaceDefender(const SetSelectedDefender& selection) {
  const Engine::Vector3 position = selection.SelectedDefender->RenderPosition();
  VadovTarget& marker = *_newDefenderSelector;
  if (selection.SkipTransition) {
    marker.Translate(position);
  } else {
    // The slide starts where the marker is now, not at the former target, so a new choice during a
    // slide causes no jump.
    marker.Translate(marker.Owner().Position(), position, _targetMoveSpeed, _targetTransitionCurve);
  }
  marker.ChangeCharacterType(selection.SkipTransition, selection.IsNemesis ? Nemesis : Enemy);
}

void MaestroInputComponent::RefuseDefender(const InvalidDefenderSelection& selection) {
  const Engine::Vector3 from = selection.SelectedTarget->RenderPosition();
  // Normalizing makes the move equally long however far away the refused target is: with a scale
  // of 3, from (0, 0, 0) towards (10, 0, 0), the end point is (3, 0, 0).
  const Engine::Vector3 direction = (selection.InvalidTarget->RenderPosition() - from).Normalized();
  _newDefenderSelector->Translate(from, from + direction * _invalidTargetMoveScale, _invalidTargetMoveSpeed,
                                  _invalidTargetTransitionCurve);
}

// ---- The skill's targets

void MaestroInputComponent::PingTargets(const PingVadovTargets& targets) {
  Ping(targets.AlliedTargets, Ally);
  Ping(targets.EnemyTargets, Enemy);
  Ping(targets.NemesisTargets, Nemesis);
}

void MaestroInputComponent::Ping(const Targets& targets, VadovTarget::ECharacterType type) {
  for (const auto& target : targets) {
    const auto marker = _vadovTargetPool->FetchInstance();
    marker->Translate(target->RenderPosition());
    // Taking over the selector's present rotation lines the new marker up with it. Either marker
    // may lack a rotating part.
    if (marker->RotatingTransform && _newDefenderSelector->RotatingTransform)
      marker->RotatingTransform->SetRotation(_newDefenderSelector->RotatingTransform->Rotation());
    marker->Ping(type);
  }
}

void MaestroInputComponent::EndPings(const EnterVadovCameraMessage&) {
  // Raising the event directly runs the cleanup without a call to Hide(): ping markers go back to
  // the pool, and an affected defender selector is deactivated.
  for (VadovTarget* marker : Owner().FindAllBelow<VadovTarget>()) marker->Hidden.Raise(*marker);
}

Engine::Ref<VadovTarget> MaestroInputComponent::MakePingMarker() {
  auto& marker = Engine::Copy(_targetPingTemplate, Owner());
  // The running number tells the copies apart: the first gets "_0", the next "_1".
  marker.Owner().Name += "_" + std::to_string(_vadovTargetCount++);
  marker.Owner().SetActive(false);
  // The pool is looked up through `this` when the event is raised, since the member may still be
  // empty while the pool makes its first markers. The cast holds because this handler is attached
  // to VadovTarget copies alone.
  marker.Hidden.Add(Engine::Bind(
      this, [this](VadovMarker& hidden) { _vadovTargetPool->RecycleInstance(dynamic_cast<VadovTarget&>(hidden)); }));
  return marker;
}

}  // namespace Quib
