#include "TextLibrary.h"

#include "TextNames.h"

#include <QResource>
#include <algorithm>
#include <functional>
#include <iterator>

using enum Text;

struct Entry {
    Text name; // for readers of texts.inc; the build makes Text from this table, so the name always has the value `id`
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
    // This is the English library, so its pictures are stored under 409, the hexadecimal number of English. The build
    // doesn't compress them. Otherwise data() would return compressed bytes.
    const QResource picture(QStringLiteral(":/KVN2012Lib409/%1.svg").arg(id));
    *size = int(picture.size());
    return picture.data();
}
