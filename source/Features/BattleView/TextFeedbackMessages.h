/*
 * Gives each kind of event over a fighter a message type of its own, so that receivers can tell
 * the kinds apart by type alone. These types add no members to PayloadMessage, which pairs a
 * payload with the fighter's scene object. TextFeedbackMessage carries a localization key and a
 * colour instead of a payload.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

// Messages about the texts that float over the fighters.
namespace Quib {

// Declarations are enough here, since a shared_ptr can hold an incomplete type. Code that creates
// a payload or reads its members needs the full definition.
struct ApplyStatusEffectFeedbackPayload;
struct CooldownFeedbackPayload;
struct CounterFeedbackPayload;
struct DamageFeedbackPayload;
struct DamageImmunityFeedbackPayload;
struct GrantStatusEffectResistancePayload;
struct GrantVadovEffectResistancePayload;
struct HealFeedbackPayload;
struct ISceneObject;
struct StatusEffectAbsoluteResistedPayload;
struct StatusEffectAccuracyPayload;
struct StatusEffectResistedPayload;
struct SturdyFeedbackPayload;
struct VadovEffectAbsoluteResistedPayload;
struct VadovEffectResistedPayload;

struct InitializeTextFeedbackMessage {  // makes room for texts over the fighter
  Engine::Ref<ISceneObject> SceneObject;
};
struct HideAllTextFeedbackMessage {};
struct ResetTextFeedbackSystemMessage {};  // the battle is over

struct TextFeedbackMessage {
  Engine::Ref<ISceneObject> SceneObject;
  std::string LocalizationKey;
  bool IsUpperText = false;
  std::string ColorHex;
};

// An event that affects a fighter. Each kind is a message of its own: {payload, scene object}.
template <class Payload>
struct PayloadMessage {
  // Copies of the message share one payload, which lives until its last holder is gone. It is
  // const, so a receiver can't change it for the others.
  std::shared_ptr<const Payload> FeedbackPayload;
  Engine::Ref<ISceneObject> SceneObject;
};
// These structs are aggregates, which is why a payload and an object in one pair of braces fill
// the base. Declaring a constructor in one of them would end that.
struct TextFeedbackMessageApplyStatusEffectFeedbackPayload : PayloadMessage<ApplyStatusEffectFeedbackPayload> {};
struct TextFeedbackMessageCooldownFeedbackPayload : PayloadMessage<CooldownFeedbackPayload> {};
struct TextFeedbackMessageCounterFeedbackPayload : PayloadMessage<CounterFeedbackPayload> {};
struct TextFeedbackMessageDamageFeedbackPayload : PayloadMessage<DamageFeedbackPayload> {};
struct TextFeedbackMessageDamageImmunityFeedbackPayload : PayloadMessage<DamageImmunityFeedbackPayload> {};
struct TextFeedbackMessageGrantStatusEffectResistancePayload : PayloadMessage<GrantStatusEffectResistancePayload> {};
struct TextFeedbackMessageGrantVadovEffectResistancePayload : PayloadMessage<GrantVadovEffectResistancePayload> {};
struct TextFeedbackMessageHealFeedbackPayload : PayloadMessage<HealFeedbackPayload> {};
struct TextFeedbackMessageStatusEffectAbsoluteResistedPayload : PayloadMessage<StatusEffectAbsoluteResistedPayload> {};
struct TextFeedbackMessageStatusEffectResistedPayload : PayloadMessage<StatusEffectResistedPayload> {};
struct TextFeedbackMessageSturdyPayload : PayloadMessage<SturdyFeedbackPayload> {};
struct TextFeedbackMessageVadovEffectAbsoluteResistedPayload : PayloadMessage<VadovEffectAbsoluteResistedPayload> {};
// The name speaks of a Vadov effect, but the payload is the one for a status effect's accuracy.
struct TextFeedbackMessageVadovEffectAccuracyPayload : PayloadMessage<StatusEffectAccuracyPayload> {};
struct TextFeedbackMessageVadovEffectResistedPayload : PayloadMessage<VadovEffectResistedPayload> {};

}  // namespace Quib
