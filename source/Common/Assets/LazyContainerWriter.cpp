#include "source/Common/Assets/LazyContainerWriter.h"

#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

LazyContainerWriter::LazyContainerWriter(const ILazyWritableContainer& container, std::string filename)
    : _container(container), _filename(std::move(filename)) {}
LazyContainerWriter::~LazyContainerWriter() { Stop(); }

void LazyContainerWriter::Save() {
  if (!_running)
    Morvent::EventProxy::OnLateUpdate.AddListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = true;
  Invalidate();
}

void LazyContainerWriter::Invalidate() {
  _data.clear();
  _flush = false;
}

void LazyContainerWriter::OnWriterUpdate() {
  if (!_flush) {
    _container.Serialize(_data);
    _flush = true;
    return;
  }
  Engine::Files::Write(_filename, _data);
  Stop();
}

void LazyContainerWriter::Stop() {
  if (!_running) return;
  Morvent::EventProxy::OnLateUpdate.RemoveListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = false;
  Invalidate();
}

}  // namespace Quib
