/*
 * Limits stored numbers to the range of int, numbers the texts of a list, and chains the functions
 * that several callers attach to one field.
 */
#include "FieldValue.h"

#include "core/base/Numbers.h"

#include <algorithm>
#include <limits>

int FieldValue::toClampedInt(double value)
{
    constexpr double limit = std::numeric_limits<int>::max();
    // Clamps before converting, so 3e9 gives 2147483647 and -3e9 gives -2147483647.
    return toInt32(std::clamp(value, -limit, limit));
}

ListEntries::ListEntries(const QStringList &texts)
{
    for (const QString &text : texts)
        fixed.append({fixed.size(), text});
}

static void appendWork(std::function<void()> &work, const std::function<void()> &more)
{
    if (work && more) {
        // Captures copies, because `work` itself is replaced; a reference to it would make the new
        // function call itself endlessly.
        work = [first = work, more] {
            first();
            more();
        };
    } else if (more) {
        work = more;
    }
}

void FieldEvents::add(const FieldEvents &more)
{
    appendWork(eachChange, more.eachChange);
    appendWork(finished, more.finished);
    appendWork(left, more.left);
    // If the first check refuses, the second doesn't run.
    if (accepts && more.accepts)
        accepts = [first = accepts, second = more.accepts] { return first() && second(); };
    else if (more.accepts)
        accepts = more.accepts;
    emitsInputChanged = emitsInputChanged && more.emitsInputChanged;
}
