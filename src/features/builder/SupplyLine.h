#pragma once

#include "engine/assets/Assets.h"

namespace game::builder {

/// A pipe or a cable from a station to its hotel, put together from pieces. While something flows, its pieces or lamps
/// swell one after another towards the hotel. While the station's first level is being built, it is grey.
class SupplyLine : public engine::Component {
 public:
  enum class Look { Hidden, Dry, Flowing };

  engine::vec3 from{0}, to{0};  // relative to this node
  float sag = 0;
  engine::PrefabRef piece, lamp, end;
  float pieceLength = 1;  // of the model; pieces are stretched a little to fit
  float lampDistance = 0;
  engine::Color dryColor;

  static void Describe(engine::Fields<SupplyLine>& fields);
  void OnUpdate() override;
  void Show(Look look);

 private:
  void Make();
  engine::vec3 PlaceAt(float share) const;
  engine::Node& Put(const engine::PrefabRef& prefab, engine::vec3 place);

  Look _look = Look::Hidden;
  // pieces or lamps that swell, in order from the station to the hotel
  std::vector<engine::Ref<engine::Node>> _swelling;
  std::vector<engine::vec3> _sizes;
};

}  // namespace game::builder
