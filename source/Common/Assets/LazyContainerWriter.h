#pragma once

#include <string>

#include "engine/core/Any.h"

namespace Quib {

struct ILazyWritableContainer {
  virtual ~ILazyWritableContainer() = default;
  virtual void Serialize(std::string& text) const = 0;  // a line for each element
};

// A map that can be written as a list of its values.
template <class K, class V>
struct LazyWritableDictionary : Engine::OrderedMap<K, V>, ILazyWritableContainer {
  void Serialize(std::string& text) const override {
    for (const auto& [key, value] : *this) text += value->ToString() + "\n";
  }
};

// Keeps a file up to date with a container. However often the container changes in a frame, there is only one write,
// after the next frame. A write that fails is repeated after some seconds.
class LazyContainerWriter : public Engine::Object {
 public:
  LazyContainerWriter(const ILazyWritableContainer& container, std::string filename);
  ~LazyContainerWriter() override;
  void Save();
  void SaveNow();                              // in this frame, unless writing fails
  bool IsRunning() const { return _running; }  // a change waits to be written

 private:
  void Invalidate();
  void Fill();
  void Write();
  void OnWriterUpdate();
  void Stop();

  const ILazyWritableContainer& _container;
  std::string _filename, _data;
  bool _running = false, _flush = false;  // flush: the text is complete
  double _nextWrite = 0;                  // after one that has failed
};

}  // namespace Quib
