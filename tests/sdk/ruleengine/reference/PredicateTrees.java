import java.util.*;
import org.antlr.v4.runtime.*;

// Writes random rules, most of them broken, each with the tree that a generated parser makes of it. They were made with
// Debian's antlr4:
//   antlr4 -no-listener Predicate.g4
//   javac -cp /usr/share/java/antlr4-runtime.jar *.java
//   java -cp /usr/share/java/antlr4-runtime.jar:. PredicateTrees 2000 1 >../PredicateTrees.txt
class PredicateTrees {
  static final String[] Pieces = {
    "AND", "OR", "TRUE", "FALSE", "true", "false", ">", ">=", "<", "<=", "=", "!=", "(", "(", "(", ")", ")", ")",
    "[", "[", "]", "]", "IN", ",", "5", "-4.99", "0.5", "User:level", "Event:purchase.amount", "TRUE:x",
    "\"a\"", "\"b c\"", "\"\"", "[\"a\"]", "[\"ab\",\"cd\"]", "[\"abc\"\"]", "[1, 2]"
  };
  static Random random;

  static String any(String... pieces) { return pieces[random.nextInt(pieces.length)]; }

  static String sound(int depth) {
    int choice = random.nextInt(depth > 3 ? 5 : 10);
    if (choice < 5) return any("5", "true", "User:level", "\"a\"", "[\"ab\",\"cd\"]");
    if (choice < 7) return "( " + sound(depth + 1) + " )";
    return sound(depth + 1) + " " + any("AND", "OR", "=", "!=", ">", "<=", "IN") + " " + sound(depth + 1);
  }

  // A sound rule with a few pieces lost or strewn in, or nothing but such pieces.
  static String rule() {
    List<String> pieces = new ArrayList<>();
    if (random.nextInt(3) > 0) {
      pieces.addAll(Arrays.asList(sound(0).replaceAll("[\\[\\]]", " $0 ").trim().split(" +")));
      for (int faults = random.nextInt(4); faults > 0 && !pieces.isEmpty(); --faults) {
        int place = random.nextInt(pieces.size());
        if (random.nextBoolean()) pieces.remove(place);
        else pieces.add(place, any(Pieces));
      }
    } else {
      for (int count = 1 + random.nextInt(12); count > 0; --count) pieces.add(any(Pieces));
    }
    StringBuilder text = new StringBuilder();
    for (String piece : pieces) text.append(piece).append(any(" ", " ", " ", ""));
    return text.toString().trim();
  }

  // Pairs stand in braces; "?" is an operand that is missing.
  static String tree(PredicateParser.ExpressionContext node) {
    if (node instanceof PredicateParser.ParenExpressionContext paren) return "(" + tree(paren.expression()) + ")";
    if (node instanceof PredicateParser.ComparatorExpressionContext pair) return pair(pair.left, pair.op, pair.right);
    if (node instanceof PredicateParser.BinaryExpressionContext pair) return pair(pair.left, pair.op, pair.right);
    if (node instanceof PredicateParser.ListExpressionContext list) return text(list.list());
    if (node instanceof PredicateParser.BoolExpressionContext bool) return text(bool.bool());
    if (node instanceof PredicateParser.IdentifierExpressionContext named) return text(named.namespace_identifier());
    if (node instanceof PredicateParser.DecimalExpressionContext decimal) return decimal.DECIMAL().getText();
    if (node instanceof PredicateParser.StringExpressionContext string) return string.STRING().getText();
    return "?";
  }

  static String pair(PredicateParser.ExpressionContext left, ParserRuleContext operation,
                     PredicateParser.ExpressionContext right) {
    return "{" + tree(left) + " " + text(operation) + " " + tree(right) + "}";
  }

  static String text(ParserRuleContext node) { return node.getText().replaceAll("<missing [^>]*>", ""); }

  // Behind a character that starts no token the generated lexer drops more than that one.
  static boolean hasUnknownCharacter(String rule) {
    boolean[] isFound = {false};
    PredicateLexer lexer = new PredicateLexer(CharStreams.fromString(rule));
    lexer.removeErrorListeners();
    lexer.addErrorListener(new BaseErrorListener() {
      @Override
      public void syntaxError(Recognizer<?, ?> recognizer, Object symbol, int line, int column, String message,
                              RecognitionException error) { isFound[0] = true; }
    });
    lexer.getAllTokens();
    return isFound[0];
  }

  public static void main(String[] arguments) {
    random = new Random(Long.parseLong(arguments[1]));
    Set<String> rules = new LinkedHashSet<>();
    while (rules.size() < Integer.parseInt(arguments[0])) {
      String rule = rule();
      if (!hasUnknownCharacter(rule)) rules.add(rule);
    }
    StringBuilder lines = new StringBuilder();
    for (String rule : rules) {
      PredicateParser parser = new PredicateParser(new CommonTokenStream(new PredicateLexer(CharStreams.fromString(rule))));
      parser.removeErrorListeners();
      lines.append(rule).append('\t').append(tree(parser.parse().expression())).append('\n');
    }
    System.out.print(lines);
  }
}
