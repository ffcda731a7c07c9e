/* The registration table of a library: what all its files registered, between two null slots. */
SECTIONS {
  zel_registrations : ALIGN(8) {
    PROVIDE_HIDDEN(zel_registrations_begin = .);
    QUAD(0)
    KEEP(*(zel_registrations))
    PROVIDE_HIDDEN(zel_registrations_end = .);
    QUAD(0)
  }
} INSERT AFTER .data.rel.ro;
