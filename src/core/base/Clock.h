#pragma once

#include <QDateTime>
#include <functional>

// The present time, for documents, file names and file heads. A test may hold it.
QDateTime now();
void setClock(std::function<QDateTime()> clock);
