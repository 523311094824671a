#pragma once

class ReviewTable;

// Asks for a file and writes the table into it as it stands. One that is out of date says so.
void exportTable(const ReviewTable &table, bool outOfDate);
