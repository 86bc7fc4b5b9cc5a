/*
 * Lets sounds be looked up by type and background music by hotel, and names the fields under which
 * the catalogue's entries are read. Both lookups search their list from the front, so with
 * duplicate entries the first one counts.
 */
#include "ui/SoundData.h"

#include <algorithm>

namespace game {

void SoundInfo::Describe(engine::Fields<SoundInfo>& fields) {
  fields.Add<&SoundInfo::key>("key").Required().Add<&SoundInfo::category>("category");
  fields.Add<&SoundInfo::clip>("clip").Required().Add<&SoundInfo::volume>("volume").Add<&SoundInfo::isLoop>("isLoop");
  fields.Add<&SoundInfo::allowMultiple>("allowMultiple").Add<&SoundInfo::maxSoundsCount>("maxSoundsCount");
  fields.Add<&SoundInfo::is3DSound>("is3DSound").Add<&SoundInfo::soundCurve>("soundCurve");
  fields.Add<&SoundInfo::soundMaxDistance>("soundMaxDistance").Add<&SoundInfo::spread>("spread");
}

void SoundData::MusicByHotel::Describe(engine::Fields<MusicByHotel>& fields) {
  fields.Add<&MusicByHotel::hotel>("hotel").Add<&MusicByHotel::music>("music");
}

void SoundData::Describe(engine::Fields<SoundData>& fields) {
  fields.Add<&SoundData::infos>("infos").Add<&SoundData::hotelThemes>("hotelThemes");
}

const SoundInfo* SoundData::GetAudio(SoundType type) const {
  // The pointer returned leads into infos itself, so it is valid only as long as that vector isn't
  // changed.
  const auto it = std::ranges::find(infos, type, &SoundInfo::key);
  return it == infos.end() ? nullptr : &*it;
}

SoundType SoundData::GetMusicByHotel(HotelId hotel) const {
  const auto it = std::ranges::find(hotelThemes, hotel, &MusicByHotel::hotel);
  // A hotel without a theme of its own gets bg_music.
  return it == hotelThemes.end() ? SoundType::bg_music : it->music;
}

}  // namespace game
