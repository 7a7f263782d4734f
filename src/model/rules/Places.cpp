#include "model/rules/Places.h"

#include "model/user/User.h"

namespace App::Data {

using Global::Data::User;

void Take(const Net::MineWaveGet::Ack& ack) {
    User().MineDefenceInfo = ack.data;
    User().MineDefenceLifeCount = ack.life;
    User().MineDefenceRevivalCount = ack.revival;
}

void Take(const Net::CaveGetData::Ack& ack) {
    User().CaveInfo = ack.caveInfo;
    User().SetCaveRecord(ack.record);
}

}  // namespace App::Data
