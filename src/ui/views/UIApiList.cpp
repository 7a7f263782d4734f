#include "ui/views/UIApiList.h"

#include "engine/widgets/Touch.h"
#include "model/rules/Purchases.h"
#include "net/connection/Ask.h"

namespace App::UI {

void UIApiList::ShopBuyBox(int idx, ShopBuyBoxDelegate next) {
    const auto request = Make<Net::ShopBuyBox::Req>();
    request->idx = idx;
    const auto take = [next](const Net::ShopBuyBox::Ack& ack) {
        App::Data::Take(ack);
        Touch::Rest();  // also after what costs no money: the next one may be dearer
        next(Ref(&ack));
    };
    const auto refused = [next](const std::string& result) {
        Net::ShowRefusal(result);
        next(nullptr);
    };
    Ask<Net::ShopBuyBox>(request, take, refused, {.covered = true});
}

}  // namespace App::UI
