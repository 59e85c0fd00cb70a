#pragma once
#include "engine/base/Enumeration.h"

// Countries by their three-letter codes. Two codes are not in the present ISO standard: TAJ is Tajikistan, and SCG is
// the former Serbia and Montenegro.
ENUMERATION(ISOLocale, None, AFG, ALB, ARE, ARG, ARM, AUS, AUT, AZE, BEL, BGD, BGR, BHR, BIH, BLR, BLZ, BOL, BRA, BRN,
            CAN, CHE, CHL, CHN, COL, CRI, CZE, DEU, DNK, DOM, DZA, ECU, EGY, ESP, EST, ETH, FIN, FRA, FRO, GBR, GEO,
            GRC, GRL, GTM, HKG, HND, HRV, HUN, IDN, IND, IRL, IRN, IRQ, ISL, ISR, ITA, JAM, JOR, JPN, KAZ, KEN, KGZ,
            KHM, KOR, KWT, LAO, LBN, LBY, LIE, LKA, LTU, LUX, LVA, MAC, MAR, MCO, MDV, MEX, MKD, MLT, MNE, MNG, MYS,
            NGA, NIC, NLD, NOR, NPL, NZL, OMN, PAK, PAN, PER, PHL, POL, PRI, PRT, PRY, QAT, ROU, RUS, RWA, SAU, SCG,
            SEN, SGP, SLV, SRB, SVK, SVN, SWE, SYR, TAJ, THA, TKM, TTO, TUN, TUR, TWN, UKR, URY, USA, UZB, VEN, VNM,
            YEM, ZAF, ZWE)
