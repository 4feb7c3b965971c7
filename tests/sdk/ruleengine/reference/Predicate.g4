grammar Predicate;

@lexer::members {
  private int last;  // a list's inside is looked for only behind its bracket
  @Override public void emit(Token token) { super.emit(token); last = token.getType(); }
}

parse: expression EOF;
expression
  : LPAREN expression RPAREN                        # parenExpression
  | left=expression op=comparator right=expression  # comparatorExpression
  | left=expression op=binary right=expression      # binaryExpression
  | bool                                            # boolExpression
  | list                                            # listExpression
  | namespace_identifier                            # identifierExpression
  | DECIMAL                                         # decimalExpression
  | STRING                                          # stringExpression
  ;
namespace_identifier: NAMESPACE;
list: LBRA LIST RBRA;
comparator: GT | GE | LT | LE | EQ | NEQ | IN;
binary: AND | OR;
bool: TRUE | FALSE | TRUE_LOWER | FALSE_LOWER;

AND: 'AND';
OR: 'OR';
TRUE: 'TRUE';
FALSE: 'FALSE';
TRUE_LOWER: 'true';
FALSE_LOWER: 'false';
GT: '>';
GE: '>=';
LT: '<';
LE: '<=';
EQ: '=';
NEQ: '!=';
LPAREN: '(';
RPAREN: ')';
LBRA: '[';
RBRA: ']';
IN: 'IN';
COMMA: ',';
DECIMAL: '-'? [0-9]+ ('.' [0-9]+)?;
NAMESPACE: [a-zA-Z]+ ':' [a-zA-Z0-9_.\-]+;
LIST: {last == LBRA}? STRING (',' STRING)* '"'?;
STRING: '"' ~["]* '"';
WS: [ \t\n\r\f]+ -> skip;
