using System.Reflection;
using System.Reflection.Emit;

namespace Quorlane.TestScenes;

/// <summary>Reads from compiled code which members and texts it uses.</summary>
static class CodeReader
{
    const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    const byte LongCode = 0xFE;

    static readonly Dictionary<short, OpCode> codes = typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    /// <summary>Returns all methods of an assembly, with those that the compiler generates for lambdas and routines.</summary>
    public static IEnumerable<MethodBase> MethodsOf(Assembly assembly) =>
        assembly.GetTypes().SelectMany(type => type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All)));

    /// <summary>Returns the methods that the given method calls or passes on, the fields that it reads, and the texts that it contains.</summary>
    public static IEnumerable<object> Read(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        for (int at = 0; at < code.Length;)
        {
            var instruction = codes[code[at] == LongCode ? (short)(LongCode << 8 | code[++at]) : code[at]];
            at++;
            if (instruction.OperandType == OperandType.InlineString) yield return method.Module.ResolveString(BitConverter.ToInt32(code, at));
            if (instruction.OperandType is OperandType.InlineMethod or OperandType.InlineField && instruction != OpCodes.Stfld && instruction != OpCodes.Stsfld)
                yield return Find(method, BitConverter.ToInt32(code, at));
            at += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    /// <summary>Returns the member for a token in compiled code. If the member belongs to a generic type, returns the member of the open type.</summary>
    static MemberInfo Find(MethodBase user, int token) =>
        Declared(user.Module.ResolveMember(token, user.DeclaringType!.GetGenericArguments(), user.IsGenericMethod ? user.GetGenericArguments() : null)!);

    /// <summary>Returns the member as its own type declares it, even if reflection found it through a derived type.</summary>
    public static MemberInfo Declared(MemberInfo member) =>
        member.DeclaringType is { IsArray: true } ? member : member.Module.ResolveMember(member.MetadataToken)!;
}
