#pragma once

#include "Clock.h"

#include <QDate>
#include <QString>

// Details of the project that a document belongs to. Reports print them.
struct ProjectInfo {
    QString projectName, designerName, designerPhone, designerEmail, clientName, addressLine1, addressLine2, city,
        state, zip, country, phone, fax, email;
    QString comments; // lines joined by CR LF
    QDate currentDate = now().date(); // printed in reports; at first the day on which the document was made
    QDate projectStartDate = now().date();

    bool operator==(const ProjectInfo &) const = default;
};
