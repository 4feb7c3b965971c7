// References to catalogue models with the data that screens need to show them: order, assets, visibility, texts.
namespace * quib.protocol.model_references

include "assets.thrift"

enum TEPrioritizedElementVisibility {
  AVAILABLE = 0,
  BLOCKED = 1,
  UNAVAILABLE = 2,
}

enum TEPrioritizedElementDescriptionType {
  CURRENCY = 0,
  TEXT = 1,
}

// An element that rotates through several models.
struct TPrioritizedModelReference {
  1: optional string tag  // unique within its group
  2: optional i8 weight
  3: optional list<string> modelReferenceIdentifier
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional i8 currentPosition  // index of the current model
  6: optional i64 nextRotationTime  // server time in milliseconds; 0 or less: never
  7: optional TEPrioritizedElementVisibility elementVisibility
  8: optional i32 levelRequirement
  9: optional TEPrioritizedElementDescriptionType descriptionType
  10: optional string description  // a localization key
  11: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION", "SHORT_DESCRIPTION"
  12: optional bool specialAnimationOverride  // show the character with its special animation
}

struct TPrioritizedModelReferenceGroup {
  1: optional string tag
  2: optional i8 weight
  3: optional list<TPrioritizedModelReference> prioritizedModelReferences
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional TEPrioritizedElementVisibility elementVisibility
  6: optional i32 levelRequirement
  7: optional TEPrioritizedElementDescriptionType descriptionType
  8: optional string description
  9: optional map<string, string> localizationKeysMap
  10: optional bool specialAnimationOverride
}

struct TSinglePrioritizedModelReference {
  1: optional string tag
  2: optional i8 weight  // becomes the model's priority
  3: optional string modelReference
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional TEPrioritizedElementVisibility elementVisibility
  6: optional i32 levelRequirement
  7: optional TEPrioritizedElementDescriptionType descriptionType
  8: optional string description
  9: optional map<string, string> localizationKeysMap
  10: optional bool specialAnimationOverride
}
