#include "TextLibrary.h"

#include "TextNames.h"

#include <QResource>
#include <algorithm>
#include <functional>
#include <iterator>

using enum Text;

struct Entry {
    Text name;
    int id;
    const char16_t *text;
};

static constexpr Entry texts[] = {
#include "texts.inc"
};
static_assert(std::ranges::adjacent_find(texts, std::greater_equal(), &Entry::id) == std::end(texts));

extern "C" Q_DECL_EXPORT const char16_t *GetResourceString(int id)
{
    const Entry *found = std::ranges::lower_bound(texts, id, {}, &Entry::id);
    return found != std::end(texts) && found->id == id ? found->text : nullptr;
}

extern "C" Q_DECL_EXPORT const unsigned char *GetResourcePicture(int id, int *size)
{
    const QResource picture(QStringLiteral(":/KVN2012Lib409/%1.svg").arg(id));
    *size = int(picture.size());
    return picture.data();
}
