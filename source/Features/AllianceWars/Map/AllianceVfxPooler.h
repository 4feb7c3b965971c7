#pragma once

#include <map>

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Quib {

ENUM(EAllianceVfxType, ExplosionCannon = 0, ExplosionTower = 1, AssignSmokeCannon = 2, AssignSmokeTower = 3,
     GetDamageExplosionTower = 4, GetDamageExplosionCannon = 5);

// An effect of the war's map. It plays once, and can then be used again.
class OneShotAllianceVfx : public Engine::Component {
 public:
  using Finished = Engine::Callback<void(EAllianceVfxType)>;

  void Play(EAllianceVfxType type, Finished vfxFinished);
  void Stop();
  void HandleFrame() override;

 private:
  float Lifetime() const;

  float _particleLifetime = 0;  // seconds; 0: taken from the particles
  float _timeToDeactivate = 0;
  EAllianceVfxType _type = EAllianceVfxType::ExplosionCannon;
  Finished _vfxFinished;
  DESCRIBED(OneShotAllianceVfx)
};

struct AllianceVfxPool {
  Engine::Ref<Engine::SceneObject> Template;
  EAllianceVfxType Type = EAllianceVfxType::ExplosionCannon;
  RECORD(AllianceVfxPool)
};
struct AllianceVfxPoolAsset : Engine::DataAsset {
  std::vector<AllianceVfxPool> Vfxs;
  Engine::Ref<Engine::SceneObject> GetVfxByType(EAllianceVfxType type) const;  // null: there is no such effect
  DESCRIBED(AllianceVfxPoolAsset)
};

struct AllianceVfxPoolItem {
  EAllianceVfxType vfxType = EAllianceVfxType::ExplosionCannon;
  int32_t amountToPool = 1;  // how many can play at the same time
  RECORD(AllianceVfxPoolItem)
};

// The effects of the war's map. All are created at the start, so that none has to be made during play.
class AllianceVfxPooler : public Engine::Component {
 public:
  static Engine::Ref<AllianceVfxPooler> SharedInstance() { return _instance; }  // null: the scene has no effects
  Engine::Ref<OneShotAllianceVfx> GetVfxByType(EAllianceVfxType type) const;    // null: all of this type are playing

  void HandleCreation() override;

 private:
  static inline Engine::Ref<AllianceVfxPooler> _instance;
  std::vector<AllianceVfxPoolItem> _vfxsToPool;
  Engine::Ref<AllianceVfxPoolAsset> _poolAsset;
  std::map<EAllianceVfxType, std::vector<Engine::Ref<OneShotAllianceVfx>>> _pooledVfxs;
  DESCRIBED(AllianceVfxPooler)
};

}  // namespace Quib
