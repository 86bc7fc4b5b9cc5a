/*
 * Fits shared prefabs to the running event. On being enabled, both components ask the service for
 * the event's kind: one takes texts, pictures and colours from it, the other chooses between two
 * sets of nodes. Neither follows later changes; they look again when next enabled.
 */
#include "features/live_events/EventLook.h"

#include "features/live_events/LiveEvents.h"

namespace game::live_events {

namespace {

LocalizationKeys TextOf(const EventKind& kind, EventWord word, int line) {
  switch (word) {
    case EventWord::Invitation: return kind.invitation;
    case EventWord::Deed: return kind.deed;
    case EventWord::PointsText: return kind.pointsText;
    case EventWord::ToolName: return kind.toolName;
    case EventWord::NoTool: return kind.noTool;
    case EventWord::Explanation: return line < std::ssize(kind.explanation) ? kind.explanation[line] : kind.name;
    default: return kind.name;
  }
}

void Paint(engine::Image& image, const EventKind& kind, EventPicture picture) {
  const AwningColors& colors = Awning::ColorsOf(kind.look);
  switch (picture) {
    case EventPicture::Emblem: return image.Show(kind.emblem);
    case EventPicture::Portrait: return image.Show(kind.portrait);
    case EventPicture::Tool: return image.Show(kind.tool);
    case EventPicture::Cloth: image.color = colors.cloth; return;
    case EventPicture::Pale: image.color = engine::Mix(colors.cloth, {}, 0.7f); return;
  }
}

}  // namespace

void EventLook::OnEnabled() {
  const auto* events = ServiceLocator<LiveEvents>::Get();
  const auto kind = events ? events->Kind() : nullptr;
  // Without an event the prefab keeps its own look.
  if (!kind) return;
  if (auto* awning = GetNode().Get<Awning>()) awning->look = kind->look;
  if (auto* text = GetNode().Get<LocalizedText>()) {
    text->SetValue(TextOf(*kind, word, line));
    // Only a text that already has an outline gets the event's colour; its material is copied,
    // changed and set again.
    if (text->FontMaterial().outlineWidth > 0) {
      engine::TextMaterial material = text->FontMaterial();
      material.outline = Awning::ColorsOf(kind->look).line;
      text->SetFontMaterial(material);
    }
  }
  if (auto* image = GetNode().Get<engine::Image>()) Paint(*image, *kind, picture);
}

void EventVariant::OnEnabled() {
  const auto* events = ServiceLocator<LiveEvents>::Get();
  const auto kind = events ? events->Kind() : nullptr;
  // No known event counts as a hunt, so one of the two sets is always chosen.
  const bool isHunt = !kind || kind->IsHunt();
  for (const auto& node : _hunt) node->SetActive(isHunt);
  for (const auto& node : _hearts) node->SetActive(!isHunt);
}

}  // namespace game::live_events
